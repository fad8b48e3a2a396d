#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"

namespace InterMsg {
struct InterCharacter;
}

// Returns whether the reader of a closing panel goes on playing. If not, the panel closes because
// his game ends, and what waits for the panel must not go on.
bool stillPlays(const Ref<InterMsg::InterCharacter>& reader);

// The card that announces a chapter of the main task. However the card is closed, what waits for it
// goes on.
class ChapterBeginData : public CustomBehavior {
public:
    // The parameter is a map. "chapter" holds the chapter's number and three lines, separated by
    // ";". "action" is what waits for the card, and may be missing.
    void Init(const Value& param) override;
    void Close();

    Ref<Sprite> effectParent_tf;
    Ref<AlphaTween> mTextureTA;
    Ref<Table> mTitleTable;
    List<Ref<Sprite>> mTitleList;  // the two numerals of the chapter's number
    Ref<Label> mContentLab, mEndLab, mDespLab;

protected:
    void onDestroy() override;

private:
    void showNumber(int32_t chapter);
    Routine DelayDestroySelf();

    Callback<> mAction;
    Ref<InterMsg::InterCharacter> reader;
};
