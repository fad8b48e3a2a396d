#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"

namespace InterMsg {
struct InterCharacter;
}

// Whether a panel that closes for him isn't at the end of his game: what waits for it goes on then.
bool stillPlays(const Ref<InterMsg::InterCharacter>& reader);

// The card that announces a chapter of the main task. What waits for it goes on however it ends.
class ChapterBeginData : public CustomBehavior {
public:
    // "chapter": its number and three lines, with ";" between them; "action": what waits, if any.
    void Init(const Value& param) override;
    void Close();

    Ref<Sprite> effectParent_tf;
    Ref<AlphaTween> mTextureTA;
    Ref<Table> mTitleTable;
    List<Ref<Sprite>> mTitleList;  // two numerals
    Ref<Label> mContentLab, mEndLab, mDespLab;

protected:
    void onDestroy() override;

private:
    void showNumber(int32_t chapter);
    Routine DelayDestroySelf();

    Callback<> mAction;
    Ref<InterMsg::InterCharacter> reader;
};
