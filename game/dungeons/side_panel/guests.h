/*
 * Declares the owner of the hosted panels and of the boss lists. News comes in through the private
 * listeners or takeRanking and goes out through HostedPanel::tell, while the panels call placeOf
 * and welcome back once they are loaded.
 */
#pragma once

#include "dungeons/side_panel/boss_lists.h"
#include "dungeons/side_panel/hosted_panel.h"

namespace FuBenDisplayInfo {
struct DisPlayPicTips;
struct GuildScoreDisPanel;
struct RankInfos;
struct TopScoreAwardInfo;
struct TopScoreInfo;
struct VecLeftTipsInfo;
}
namespace GrabFlagWar {
struct Msg_S2C_EndInfo;
struct Msg_S2C_FieldInfo;
}
namespace GuildWar {
struct Msg_S2C_GuildWar_send_help_info;
}
namespace PeakednessFight {
struct Msg_S2C_EndInfo;
struct Msg_S2C_FieldInfo;
}

// The panels of other features that the side panel shows, its guests, and what it does around them.
class Guests : public Object, public Listener {
public:
    // The host is kept as a plain pointer and must outlive this object.
    explicit Guests(LogicLibrary::FBTipCtrlLogic* host);

    // Throws NameFault for an unknown view. The panel is returned even if nothing is shown in it
    // yet.
    HostedPanel& find(std::string_view view) const;
    // Returns whether a guest shows the ranking.
    bool takeRanking(const Ref<FuBenDisplayInfo::RankInfos>& ranking);
    // Takes the panels off the screen but keeps their objects, which go on listening and can load
    // again.
    void close();

    Ref<Node> placeOf(const HostedKind& kind) const;
    // Called by a panel whose view already exists, before its waiting calls are made.
    void welcome(HostedPanel& panel);

    // Declared first, so it is made before host_ and panels_ are set. Its constructor gets this
    // object but must not use it yet.
    const Ref<BossLists> bosses;

private:
    void makeRoom(bool areFunctionsShown);
    void welcomeImmortalWar(HostedPanel& panel);
    void tellImmortalWar(std::string_view method, const Value& news);
    void showColumns(const Ref<FuBenDisplayInfo::VecLeftTipsInfo>& tips);
    void showScoreText(const Ref<FuBenDisplayInfo::GuildScoreDisPanel>& text);
    void showTopScore(const Ref<FuBenDisplayInfo::TopScoreInfo>& score);
    void showTopAwards(const Ref<FuBenDisplayInfo::TopScoreAwardInfo>& awards);
    void showPictures(const Ref<FuBenDisplayInfo::DisPlayPicTips>& pictures);

    void startPeakFightTime(const Ref<PeakednessFight::Msg_S2C_FieldInfo>& field);
    void startFlagWarTime(const Ref<GrabFlagWar::Msg_S2C_FieldInfo>& field);
    void endPeakFight(const Ref<PeakednessFight::Msg_S2C_EndInfo>& result);
    void endFlagWar(const Ref<GrabFlagWar::Msg_S2C_EndInfo>& result);
    void awaitGuildWar(const Ref<GuildWar::Msg_S2C_GuildWar_send_help_info>& help);

    LogicLibrary::FBTipCtrlLogic* host_;  // the owner of this object
    List<Ref<HostedPanel>> panels_;
    bool immortalWaiting = true;  // the immortal war hasn't begun yet
};
