#pragma once
#include "protocol/services/mail.h"
#include "scenes/View.h"

/// One letter, or the row that asks for older ones.
class MailListItem : ViewPart {
public:
    explicit MailListItem(stage::Widget& row) : ViewPart(row) {}
    void setItemData(const protocol::MailVo& mail);
    void offerMore(std::function<void()> more);

    static std::string getDaysAgo(std::int64_t mailAt, std::int64_t now);  // both in ms

private:
    void showContent(const protocol::MailVo& mail, double width);
    void showAnswer(int optStatus);
    void answer(std::string_view button, int mailId, int answer);
    void leadTo(const std::string& picture, std::function<void()> open);
};
