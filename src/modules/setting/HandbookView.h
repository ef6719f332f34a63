#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "modules/setting/SettingModel.h"
#include "publicUi/Tabs.h"
#include "scenes/View.h"

/// One page of the handbook: heroes by their occupation, equipment and treasures by their kind.
class HandbookPage : ViewPart {
public:
    struct Kind {
        std::string panel, button;
        int key;
    };
    using GetItems = SettingModel::Items (*)(int key);
    /// `blocks`: how many rarities it shows, down from purple.
    HandbookPage(stage::Widget& page, std::vector<Kind> kinds, int blocks, GetItems getItems);

    /// The kind that was open last; a list is drawn when it is seen for the first time.
    void show() { setHandBookState(current_); }

private:
    void setHandBookState(std::size_t kind);
    void drawList(stage::ScrollView& list, int key) const;

    const std::vector<Kind> kinds_;
    const int blocks_;
    const GetItems getItems_;
    std::vector<bool> drawn_;
    std::size_t current_ = 0;
};

/// Everything that can be collected, over the settings.
class HandbookView : ViewPart {
public:
    explicit HandbookView(stage::Widget& panel);

    void show(const protocol::PlayerSettingsVo& settings);
    bool loaded() const { return loaded_; }
    void showAgain() { widgets().setVisible(true); }

private:
    void showProgress();

    std::vector<std::unique_ptr<HandbookPage>> pages_;
    Tabs tabs_;
    bool loaded_ = false;
};
