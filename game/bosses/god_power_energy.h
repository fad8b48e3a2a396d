#pragma once

// Offers to buy energy for the bosses of god powers, or tells that there is no more today.
void offerGodPowerEnergy();
