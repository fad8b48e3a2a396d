#pragma once

namespace sandbox {
struct Role;
}

// Leaves a player nothing of what each day brings anew: all is bought, fought, claimed and drawn.
void spendTheDay(const sandbox::Role& role);
