#pragma once

// Keeps all taps away for a moment. This is for what ends unforeseen, as a talk or a film does: the
// player's next tap is still meant for it, and mustn't hit what comes into sight.
void restTaps();
