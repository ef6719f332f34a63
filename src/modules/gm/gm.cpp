/*
 * Sends what is typed into the console to the server as a command. Errors are logged with their
 * number and passed on to the error display.
 */
#include "modules/gm/gm.h"

#include <fmt/format.h>

#include "manager/ErrorMessageManager.h"
#include "protocol/services/player.h"
#include "scenes/View.h"
#include "stage/log.h"

namespace {

class Console : public Window {
public:
    Console() : Window("GmView", "GM")
    {
        onTap("btn_fasong", [this] { execute(); });
        closeOn("btn_close_nor");
    }

private:
    void execute()
    {
        auto& field = find<stage::TextField>("text_gmshuru");
        ask(protocol::GmService::execRequest(field.text()), {}, [](const protocol::AppException* error) {
            if (error) stage::log(fmt::format("get exception: {}", error->sn));
            ErrorMessageManager::showError(error);
        });
        // Emptied as soon as the command is sent, whatever the answer, so a refused one has to be
        // typed again.
        field.setText("");
    }
};

}  // namespace

std::shared_ptr<View> gm::getInstance() { return std::make_shared<Console>(); }
