/*
 * Holds the data model that the storyline's manager and panels share: chapters own their sections
 * and star chests, and both are filled in two steps. The tables supply names, limits, rewards and
 * looks when the game data is loaded, and the server's replies later supply stars and states. The
 * event names at the end link the steps: one event brings a reply to the manager, and its
 * counterpart ending in PANEL goes out once the manager has stored it.
 */
#pragma once

#include "ui/rows/common_award_info.h"

struct checkpoints_copyDB;

// SetConfig casts the table's number to this type, so the order is part of the data format: 2
// means Elite. A value inserted in the middle would shift the meaning of existing rows.
enum class SectionDifficultDegree {
    None,
    Normal,
    Elite,
    Horrible,
    BackUpDegreeOne,
    BackUpDegreeTwo,
    BackUpDegreeThree,
    BackUpDegreeFour,
    BackUpDegreeFive,
    BackUpDegreeSix,
    BackUpDegreeSeven,
};

// Also cast from a table's number, from 0 for Normal to 3 for Legend.
enum class VIPGearLimit { Normal, Platinum, Supremacy, Legend };

// One section of a chapter: a short fight, for up to three stars.
struct StorylineInfo : Object {
    // Starts at 1, so the default 0 of sectionShowType means that no look has been read.
    enum ShowType { AsPicture = 1, AsModel };

    void SetConfig(const Ref<checkpoints_copyDB>& row);
    bool IsPassSection() const;
    int32_t key() const;

    // The section's number is unique within its chapter; key() gives the one that is unique in the
    // whole table.
    int32_t chapter = 0, section = 0;
    Text chapterName, sectionName;
    SectionDifficultDegree degree = SectionDifficultDegree::None;
    int32_t maxStarNums = 0;
    VIPGearLimit vipGears = VIPGearLimit::Normal;
    int32_t vipLevelLimit = 0, playerLevelLimit = 0;
    // The manager compares this reference with the row of the section ahead to set isSelf.
    Ref<checkpoints_copyDB> config;
    List<Ref<CommonAwardInfo>> firstPassRewards, sweepRewrds;
    Vec3 sectionPos;
    int32_t sectionShowType = 0;
    int32_t sectionModelID = 0;
    Text sectionTexName;
    int32_t sectionModelQuility = 0;
    Text sectionModelShowName;

    // Comes from the server; 0 counts as not passed.
    int32_t sectionStars = 0;
    bool isSelf = false;  // the player fights this section next
};

// A chest for a certain number of stars in a chapter.
struct StorylineChapterRewardsInfo : Object {
    // The server's number is stored in state unchanged, so these values have to agree with its
    // numbering.
    enum State { NotReached, Claimable, Claimed };

    int32_t chapter = 0;
    int32_t index = 0;  // counts from 1
    int32_t needStars = 0;
    List<Ref<CommonAwardInfo>> itemInfo;
    int32_t state = NotReached;
};

struct StorylineChapterInfo : Object {
    static Ref<StorylineChapterInfo> fromFirstSection(const checkpoints_copyDB& row);

    void SetChapterSections(int32_t section, const Ref<StorylineInfo>& sectionObject);
    Ref<StorylineInfo> GetSectionObject(int32_t section) const;
    int32_t starsToWin() const;

    // Keyed by the number within the chapter, not by the table's key: the section with key 3012 is
    // found under 12 in chapter 3.
    Map<int32_t, Ref<StorylineInfo>> section_sectionInfo_dic;
    int32_t chapter = 0;
    Text chapterName;
    // The sum that the server reports, not one added up from the sections here.
    int32_t chapterStars = 0;
    // The chest with index n stands at position n - 1.
    List<Ref<StorylineChapterRewardsInfo>> chapterRewardsInfosList;
    Text chapterTextureName, chapterBGTextureName, chapterSectionDetailPanelBGTex;
};

// The storyline's events.
struct StorylineMsg {
    static constexpr const char* STORYLINE_CHAPTERINFO_UPDADE = "STORYLINE_CHAPTERINFO_UPDADE";
    static constexpr const char* STORYLINE_CHAPTERINFO_UPDADE_PANEL =
        "STORYLINE_CHAPTERINFO_UPDADE_PANEL";
    static constexpr const char* STORYLINE_OPEN_CHAPTER_REWARDS_TIPS_PANEL =
        "STORYLINE_OPEN_CHAPTER_REWARDS_TIPS_PANEL";
    static constexpr const char* STORYLINE_BUY_CHALLENG_TIMES = "STORYLINE_BUY_CHALLENG_TIMES";
    static constexpr const char* STORYLINE_SWEEP_RESULT = "STORYLINE_SWEEP_RESULT";
    static constexpr const char* STORYLINE_BUY_CHALLENG_TIMES_UPDATE_PANEL =
        "STORYLINE_BUY_CHALLENG_TIMES_UPDATE_PANEL";
    static constexpr const char* STORYLINE_CHAPTER_REWARDS_STATE_CHANGE_UPDATE_PANEL =
        "STORYLINE_CHAPTER_REWARDS_STATE_CHANGE_UPDATE_PANEL";
    static constexpr const char* STORYLINE_CHAPTER_REWARDS_STATE_CHANGE =
        "STORYLINE_CHAPTER_REWARDS_STATE_CHANGE";
    static constexpr const char* STORYLINE_MANAGER_INIT_FINISH = "STORYLINE_MANAGER_INIT_FINISH";
    static constexpr const char* STORYLINE_GET_MEAL = "STORYLINE_GET_MEAL";
    static constexpr const char* STORYLINE_REFRESH_MEAL = "STORYLINE_REFRESH_MEAL";
    static constexpr const char* SECTION_FINISH_MOVE = "SECTION_FINISH_MOVE";
    static constexpr const char* STORYLINE_DEBRES_PROGRESS = "STORYLINE_DEBRES_PROGRESS";
    static constexpr const char* STORYLINE_DEBRIS_OPEN = "STORYLINE_DEBRIS_OPEN";
    static constexpr const char* STORYLINE_DEBRIS_UPDATA = "STORYLINE_DEBRIS_UPDATA";
};
