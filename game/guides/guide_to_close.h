#pragma once

#include "guides/guide_identify.h"

// After the step `done`, the running guide points at the close button of the tabbed window.
void guideToClose(GuideIdentify done, GuideIdentify closing);
