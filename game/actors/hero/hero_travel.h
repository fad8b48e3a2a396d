#pragma once

// Returns whether the hero follows his team's leader. With `tells`, the player then reads that he
// can't go elsewhere.
bool isLed(bool tells = true);
