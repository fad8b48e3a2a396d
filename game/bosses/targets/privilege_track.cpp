/*
 * Answers what each privilege level awards and which awards are claimed. The constructor splits
 * the free and the paid column at '#', one piece for each level, while the claims stay in the
 * server's message as bits. setClaimed writes into that shared message, so whoever holds it sees
 * the change. Without a message or a row there are no levels, and the methods that read the
 * message directly must not be called without one.
 */
#include "bosses/targets/privilege_track.h"

#include "combat/skill_tip/skill_tips_data.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "items/cells/pub_item_init_data.h"
#include "messages/BossTarget.h"
#include "tables/BossTargetPrivilegeDB.h"
#include "tables/bufftriggerDB.h"
#include "tables/itemdefDB.h"
#include "ui/panels/ui_manager.h"
#include "world/scene/display_ground.h"

namespace {

// The words of the claim state have 64 bits, but only the lower 32 of each are used.
constexpr int32_t levelsInWord = 32, fieldsOfEntry = 4;

// Reads the awards of a level: "1001;5;0;0|41;2;0;1" is five of an item, and a skill of level 2.
Rewards awardsOf(const Text& entries)
{
    Rewards awards;
    for (const Text& entry : TableText::entries(entries)) {
        const List<Text> fields = TableText::entries(entry, ';');
        if (fields.size() < fieldsOfEntry)
            continue;
        const int32_t id = BQUtil::ParseInt(fields[0]), count = BQUtil::ParseInt(fields[1]);
        // A fourth field of "0" means an item. Otherwise the first two fields are a buff and its
        // level, and "41;2;0;1" becomes {-41, 2}, or nothing if there is no such buff.
        if (fields[3] == "0")
            awards.entries.push_back({id, count});
        else if (DisplayGround::GetBufftriggerDB(id, count))
            awards.entries.push_back({-id, count});
    }
    return awards;
}

int32_t qualityOf(const Rewards::Entry& award)
{
    // Ranks skills above items of whatever quality; an unknown item counts as quality 0.
    constexpr int32_t above = std::numeric_limits<int32_t>::max();
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(award.typeId);
    return award.typeId < 0 ? above : item ? item->_quality : 0;
}

}

PrivilegeTrack::PrivilegeTrack(const Ref<BossTarget::S_C_PrivilegeAwardsPanel>& told) : told_(told)
{
    if (told_)
        row_ = JsonDB::Get_BossTargetPrivilegeDB(told_->nPrivilegeId);
    if (!row_)
        return;
    free_ = TableText::entries(row_->_freeAwards, '#');
    paid_ = TableText::entries(row_->_payAwards, '#');
}

int32_t PrivilegeTrack::levels() const
{
    // The shorter column decides, so that a valid level has an entry in both lists.
    return std::min(free_.size(), paid_.size());
}

bool PrivilegeTrack::hasAwards(int32_t level) const
{
    // The level isn't checked here and must lie between 1 and levels().
    return TableText::entries(free_[level - 1], ';').size() >= fieldsOfEntry;
}

Rewards PrivilegeTrack::awards(Kind kind, int32_t level) const
{
    return level >= 1 && level <= levels() ? awardsOf((kind == Free ? free_ : paid_)[level - 1])
                                           : Rewards();
}

// Adds up the awards of all levels. Later levels bring a skill again, and only its last level
// counts.
Rewards PrivilegeTrack::allPaid() const
{
    Rewards sum;
    for (int32_t level = 1; level <= levels(); ++level)
        for (const Rewards::Entry& award : awards(Paid, level).entries) {
            const auto known =
                std::ranges::find(sum.entries, award.typeId, &Rewards::Entry::typeId);
            // Five of an item at one level and three at a later one make eight, but a skill of
            // level 1 and then of level 2 stays a single entry of level 2.
            if (known == sum.entries.end())
                sum.entries.push_back(award);
            else
                known->count = award.count + (award.typeId < 0 ? 0 : known->count);
        }
    // Awards of equal quality keep the order in which they first came up.
    std::ranges::stable_sort(sum.entries, std::greater(), qualityOf);
    return sum;
}

bool PrivilegeTrack::isReached(int32_t level) const
{
    return told_->nLevel >= level;
}

bool PrivilegeTrack::isBought() const
{
    return told_->nBuyFlag == 1;
}

const List<int64_t>& PrivilegeTrack::claimed(Kind kind) const
{
    return kind == Free ? told_->nFreeAwardState : told_->nPayAwardState;
}

bool PrivilegeTrack::isClaimed(Kind kind, int32_t level) const
{
    const List<int64_t>& words = claimed(kind);
    const int32_t word = (level - 1) / levelsInWord;
    // Level 33 is bit 0 of word 1. A word that the list doesn't have means unclaimed.
    return word < words.size() && (words[word] >> (level - 1) % levelsInWord & 1);
}

void PrivilegeTrack::setClaimed(Kind kind, int32_t level, bool isClaimed) const
{
    const List<int64_t>& words = claimed(kind);
    const int32_t word = (level - 1) / levelsInWord;
    // The list may be too short for this level, so it is filled up with words in which nothing is
    // claimed.
    while (words.size() <= word)
        words.add(0);
    const int64_t bit = int64_t(1) << (level - 1) % levelsInWord;
    words[word] = isClaimed ? words[word] | bit : words[word] & ~bit;
}

int32_t PrivilegeTrack::firstUnclaimed(Kind kind) const
{
    // Levels that the player hasn't reached count as unclaimed too.
    for (int32_t level = 1; level <= levels(); ++level)
        if (!isClaimed(kind, level))
            return level;
    return 0;
}

void PrivilegeTrack::showSkill(ItemParam& icon)
{
    constexpr int32_t qualityOfSkills = 4, describedLevel = 1;
    // Items have positive types and stay as they are.
    if (icon.mTypeID >= 0)
        return;
    const auto tip = make<CommonSkillTipsData>();
    tip->skillType = CommonSkillType::Buff;
    tip->skillTypeID = -icon.mTypeID;
    tip->skillLevel = describedLevel;
    // This needs the level from mZipNum, so it must come before the fields are cleared. The icon
    // is that of the awarded level, while the tip is set to level 1.
    if (const auto buff = DisplayGround::GetBufftriggerDB(tip->skillTypeID, int32_t(icon.mZipNum)))
        icon.IconName = buff->_icon;
    icon.mTypeID = 0;
    icon.mZipNum = 0;
    icon.otherQuality = qualityOfSkills;
    icon.BgClick = [tip](const Ref<PubItemInitData>&) {
        UIManager::Open("commonskilldescpanel", tip);
    };
}
