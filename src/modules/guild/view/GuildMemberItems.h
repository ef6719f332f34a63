// The halves of the rows in the guild's list of members.
#pragma once
#include "protocol/services/guild.h"
#include "scenes/View.h"

class GuildMemberListItem : ViewPart {
public:
    /// `manage` opens what can be done with the member.
    GuildMemberListItem(stage::Widget& half, std::function<void(const protocol::MemberListVo&)> manage) : ViewPart(half), manage_(std::move(manage))
    {
    }
    void setData(const protocol::MemberListVo& member);

private:
    const std::function<void(const protocol::MemberListVo&)> manage_;
};

/// Somebody who wants to join.
class GuildExamineListItem : ViewPart {
public:
    enum Answer { REFUSE, ACCEPT };
    GuildExamineListItem(stage::Widget& half, std::function<void(const protocol::Id&, Answer)> decide) : ViewPart(half), decide_(std::move(decide)) {}
    void setData(const protocol::ExamineVerifyVo& applicant);

private:
    const std::function<void(const protocol::Id&, Answer)> decide_;
};
