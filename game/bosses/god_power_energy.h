#pragma once

// Offers to buy energy for the bosses of god powers, or tells the player that he can buy no more
// today.
void offerGodPowerEnergy();
