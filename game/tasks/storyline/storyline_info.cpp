/*
 * Turns rows of checkpoints_copyDB into the chapter and section objects of the storyline. A
 * chapter is created from the first row met for it, which supplies its textures and star chests;
 * each row then becomes a section through SetConfig and is filed under its number in the chapter.
 * Columns that hold several values are split by the two helpers below. Stars and chest states
 * aren't in the tables, so they keep their defaults until the server's reply is written into these
 * objects.
 */
#include "tasks/storyline/storyline_info.h"

#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "tables/checkpoints_copyDB.h"

#include <fmt/format.h>

namespace {

// Returns a part of a table's column, or nothing if the column has fewer parts.
Text partOfColumn(const Text& column, char separator, int32_t index)
{
    const List<Text> parts = TableText::entries(column, separator);
    return index < parts.size() ? parts[index] : Text();
}

// A missing part reaches ParseInt as an empty text, so a short column doesn't read past its end.
int32_t numberOfColumn(const Text& column, int32_t index)
{
    return BQUtil::ParseInt(partOfColumn(column, ';', index));
}

}

void StorylineInfo::SetConfig(const Ref<checkpoints_copyDB>& row)
{
    config = row;
    chapter = row->_chapter;
    section = row->_section;
    chapterName = row->_chapter_name;
    sectionName = row->_section_name;
    degree = SectionDifficultDegree(row->_section_level);
    maxStarNums = row->_section_star;
    // The column reads "GEAR;VIP;LEVEL": "1;5;30" gives Platinum, VIP level 5 and player level 30.
    // The cast doesn't check the range, so the first number has to be one of VIPGearLimit's.
    vipGears = VIPGearLimit(numberOfColumn(row->_limit, 0));
    vipLevelLimit = numberOfColumn(row->_limit, 1);
    playerLevelLimit = numberOfColumn(row->_limit, 2);
    firstPassRewards = Global::ParseAwardMsg(row->_front_section_award);
    sweepRewrds = Global::ParseAwardMsg(row->_front_sweep_award);
    sectionPos = {BQUtil::ParseFloat(partOfColumn(row->_section_position, '_', 0)),
                  BQUtil::ParseFloat(partOfColumn(row->_section_position, '_', 1)), 0};
    sectionModelShowName = row->_modelShowName;

    // This column comes last because a malformed one ends the method. By then everything else is
    // set, and sectionShowType is simply left as it was.
    const Text& look = row->_section_show;
    if (look.find(';') == Text::npos)
        return LoggerHelper::Error(fmt::format(
            "关卡副本配置表第{}章节第{}关的section_show字段格式错误", chapter, section));
    // "1;NAME" shows the picture NAME, while "2;3001;4" shows model 3001 with quality 4. Other
    // numbers fill neither group of fields.
    sectionShowType = numberOfColumn(look, 0);
    if (sectionShowType == AsPicture)
        sectionTexName = partOfColumn(look, ';', 1);
    else if (sectionShowType == AsModel) {
        sectionModelID = numberOfColumn(look, 1);
        sectionModelQuility = numberOfColumn(look, 2);
    }
}

bool StorylineInfo::IsPassSection() const
{
    return sectionStars > 0;
}

// Needs SetConfig to have run, because the key is read from the row.
int32_t StorylineInfo::key() const
{
    return config->_id;
}

Ref<StorylineChapterInfo> StorylineChapterInfo::fromFirstSection(const checkpoints_copyDB& row)
{
    const auto info = make<StorylineChapterInfo>();
    info->chapter = row._chapter;
    info->chapterName = row._chapter_name;
    info->chapterTextureName = row._chapter_path_tex;
    info->chapterBGTextureName = partOfColumn(row._bg_tex_name, ';', 0);
    info->chapterSectionDetailPanelBGTex = partOfColumn(row._bg_tex_name, ';', 1);
    // Award ids and star conditions are parallel lists with different separators. With "501_502"
    // and "5;10", the second chest gets index 2, award 502 and a need of 10 stars.
    for (const int32_t award : TableText::numbers(row._front_chapter_award, '_')) {
        const auto chest = make<StorylineChapterRewardsInfo>();
        chest->chapter = row._chapter;
        // Taken before the chest is added, so the first one gets 1.
        chest->index = info->chapterRewardsInfosList.size() + 1;
        chest->needStars = numberOfColumn(row._chapter_award_condition, chest->index - 1);
        chest->itemInfo = Global::ParseAwardMsg(award);
        info->chapterRewardsInfosList.add(chest);
    }
    return info;
}

// The first object for a number stays; a later duplicate is dropped without a message.
void StorylineChapterInfo::SetChapterSections(int32_t section,
                                              const Ref<StorylineInfo>& sectionObject)
{
    if (!section_sectionInfo_dic.has(section))
        section_sectionInfo_dic.add(section, sectionObject);
}

Ref<StorylineInfo> StorylineChapterInfo::GetSectionObject(int32_t section) const
{
    const Ref<StorylineInfo> found = section_sectionInfo_dic.get(section);
    if (!found)
        LoggerHelper::Error(
            fmt::format("checkpoints_copyDB不存在{}章节关卡：{}", chapter, section));
    return found;
}

int32_t StorylineChapterInfo::starsToWin() const
{
    int32_t stars = 0;
    for (const auto& section : section_sectionInfo_dic)
        stars += section.value->maxStarNums;
    return stars;
}
