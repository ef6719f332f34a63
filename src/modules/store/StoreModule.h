#pragma once

struct StoreModule {
    enum Tab { VIEW_TYPE_ENLIST = 1, VIEW_TYPE_PROPS, VIEW_TYPE_GIFT };  // recruiting, props, gift bags
    static void openStoreView(Tab tab = VIEW_TYPE_ENLIST);
    /// For who comes from the city: where its dot waits. The guide teaches how to recruit, and so begins there.
    static void openWhatWaits();
    /// The props, with the first one for that use in sight; `logicId` as in PropsData.
    static void openPropsFor(int logicId);
};
