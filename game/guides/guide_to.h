#pragma once

#include "engine/base/callback.h"
#include "guides/guide_identify.h"
#include "ui/kit/any_node.h"

// A panel that a guide leads through takes part like this, once it has built its content:
//
//   if (isLedHere(GuideIdentify::GuidePet, GuideIdentify::GuidePanelPet))
//       guideTo(GuideIdentify::GuidePetItemClick, row, {this, &View::Pick}, After::Pause);

// Whether the running guide stands at that step, or has opened that function. Either may be none.
bool isLedHere(GuideIdentify step, GuideIdentify function = {});

enum class After {
    NextStep,
    Pause,  // until the press, or the page that it opens, guides on
};
// The guide goes on to that step and its button. Where there is no button it ends.
void guideTo(GuideIdentify step, const AnyNode& button, const Callback<>& press, After after);

// After the step `done`, the next one is to close the tabbed window. The caller goes on to it.
void guideToClose(GuideIdentify done, GuideIdentify closing);
