#pragma once

#include "protocol/action.h"
#include "protocol/written.h"

namespace protocol {

struct MailVo {
    static constexpr auto className = "MailVo";
    int id = 0;  // mail id
    WrittenLine<20> title;
    WrittenLetter content;
    std::int64_t mailAt = 0;  // ms since 1970
    int optType = 0;          // MailVo_OPT_TYPE_; else plain
    int optStatus = 0;        // application: 0 open, 1 accepted, 2 refused
};
BOOST_DESCRIBE_STRUCT(MailVo, (), (id, title, content, mailAt, optType, optStatus))

struct MailPageVo {
    static constexpr auto className = "MailPageVo";
    int index = 0;                 // page, from 1
    std::vector<MailVo> elements;  // up to 10
    int totalPages = 0;
    int size = 0;  // page size
    int totalElements = 0;
};
BOOST_DESCRIBE_STRUCT(MailPageVo, (), (index, elements, totalPages, size, totalElements))

struct NewMailNotify {
    static constexpr auto className = "NewMailNotify";
};
BOOST_DESCRIBE_STRUCT(NewMailNotify, (), ())

struct MailService {
    // page: from 1; kind: 100 = all, else MailVo_MAIL_TYPE_
    static constexpr Action<MailPageVo(int page, int kind)> checkMailsRequest{"mail.checkMails"};
};

}  // namespace protocol
