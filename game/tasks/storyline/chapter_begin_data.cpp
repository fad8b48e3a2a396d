/*
 * Fills and times the card that announces a chapter. Init sets the texts and starts
 * DelayDestroySelf, which ends in Close. The callback kept in mAction is run by Close or, if the
 * card goes some other way, by onDestroy, and there only while stillPlays holds for the character
 * noted in Init.
 */
#include "tasks/storyline/chapter_begin_data.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "protocol/records/character.h"
#include "ui/kit/tap_rest.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

bool stillPlays(const Ref<InterMsg::InterCharacter>& reader)
{
    const Ref<InterfaceRoot> root = InterfaceRoot::current();
    return reader && reader == world::self() && root && !root->node()->dying();
}

void ChapterBeginData::Init(const Value& param)
{
    const auto opening = param.to<ValueMap>();
    if (const Value action = opening.get("action"))
        mAction = action.to<Callback<>>();
    reader = world::self();

    const List<Text> parts = TableText::entries(opening.at("chapter").to<Text>(), ';');
    // Entries 0 to 3 are read below, so a shorter text is brought up to four entries first.
    parts.resize(4);
    showNumber(BQUtil::ParseInt(parts[0]));
    mContentLab->setText(parts[1]);
    mEndLab->setText(parts[2]);
    mDespLab->setText(parts[3]);
    mTextureTA->toBeginning();
    mTextureTA->playForward();
    startRoutine(DelayDestroySelf());
}

void ChapterBeginData::Close()
{
    UIManager::Close("chapterbegin");
    // The exchange empties mAction before the callback runs, so an onDestroy that comes afterwards
    // has nothing left to repeat.
    std::exchange(mAction, {})();
}

// If the card was closed together with all other panels, what waits for it goes on here.
void ChapterBeginData::onDestroy()
{
    if (stillPlays(reader))
        mAction();
}

void ChapterBeginData::showNumber(int32_t chapter)
{
    // Chapter 12 shows word_zj10 and word_zj2, while chapters 1 to 10 need just the first numeral.
    if (chapter > 0) {
        mTitleList[0]->setSpriteName("word_zj" + std::to_string(std::min(chapter, 10)));
        mTitleList[1]->setSpriteName("word_zj" + std::to_string(chapter % 10));
        mTitleList[1]->node()->setActive(chapter > 10);
    }
    mTitleTable->reposition();
}

Routine ChapterBeginData::DelayDestroySelf()
{
    constexpr int32_t usualSeconds = 6;
    Global::LoadEffect("storyloadingeffect", effectParent_tf);
    const Text stay = Global::GetGlobalConfig("JUQING_TIME");
    // If JUQING_TIME isn't configured, the card stays for 6 seconds.
    co_await realSeconds(stay.empty() ? usualSeconds : BQUtil::ParseInt(stay));
    mTextureTA->playReverse();
    co_await realSeconds(1);
    restTaps();
    Close();
}
