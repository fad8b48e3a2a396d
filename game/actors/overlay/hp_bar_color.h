#pragma once

// The colour of the health bar over a head: red for a foe, green for a friend.
enum class HPBarColor { Red, Green };
