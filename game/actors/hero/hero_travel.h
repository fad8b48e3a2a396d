#pragma once

// Whether the hero follows his team's leader; if so, the player hears that he can't go elsewhere.
bool isLed(bool tells = true);
