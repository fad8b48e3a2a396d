#pragma once

// Returns whether the player leads the guild or is the leader's deputy. If not, a notice tells him
// so.
bool isOfficerElseTold();
