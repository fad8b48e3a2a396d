#pragma once

// Of the health bar over a head: a foe's or a friend's.
enum class HPBarColor { Red, Green };
