#pragma once

#include "engine/base/callback.h"
#include "guides/guide_identify.h"
#include "ui/kit/any_node.h"

// A panel that a guide leads through takes part like this, once it has built its content:
//
//   if (isLedHere(GuideIdentify::GuidePet, GuideIdentify::GuidePanelPet))
//       guideTo(GuideIdentify::GuidePetItemClick, row, {this, &View::Pick}, After::Pause);

// Returns whether the running guide stands at this step, or has opened this function.
bool isLedHere(GuideIdentify step, GuideIdentify function = {});

enum class After {
    NextStep,
    Pause,  // the guide waits until `press`, or the page that it opens, goes on with it
};
// Goes on to this step of the guide, which points at the button. Without a button the guide ends.
void guideTo(GuideIdentify step, const AnyNode& button, const Callback<>& press, After after);

// If the guide stands at the step `done`, sets the button that closes the tabbed window as the
// target of the step `closing`. That step doesn't start here.
void guideToClose(GuideIdentify done, GuideIdentify closing);
