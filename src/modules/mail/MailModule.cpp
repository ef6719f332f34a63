#include "modules/mail/MailModule.h"

#include "stage/log.h"

void MailModule::openMailView() { stage::log("MailView"); }
