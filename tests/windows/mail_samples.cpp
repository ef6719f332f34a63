#include "modules/mail/MailModule.h"
#include "samples.h"

namespace {

void open(const std::string& tab)
{
    MailModule::openMailView();
    tapSoon("MailView", tab);
}

const Samples mail([] {
    return std::vector<Sample>{
        {"MailView", "all", MailModule::openMailView},
        {"MailView", "fights", [] { open("btn_zhandou"); }},
        {"MailView", "friends", [] { open("btn_haoyou"); }},
        {"MailView", "system", [] { open("btn_xitong"); }},
    };
});

}  // namespace
