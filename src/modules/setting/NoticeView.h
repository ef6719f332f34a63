// The board: titled texts, one below the other.
#pragma once
#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "scenes/View.h"

struct Notice {
    std::string title, content;
};
BOOST_DESCRIBE_STRUCT(Notice, (), (title, content))

class NoticeView : public Window {
public:
    explicit NoticeView(const std::vector<Notice>& notices);

    void updateNotice(const std::vector<Notice>& notices);

private:
    const double room_;  // for long news
};
