#pragma once
#include <string>

#include "stage/node.h"

/// One text of the board, with its title above it.
class NoticeItem : public stage::Node {
public:
    void setText(const std::string& title, const std::string& body);
    double getContenHeight() const { return size().height; }
};
