#pragma once

// These lead to where diamonds and memberships are bought.
void openRecharge();
void openVip();
