/*
 * Names the maps that need an HP bar. Each stage of a numbered series has its own entry, so a new
 * stage needs one too.
 */
#include "core/global.h"

List<Text> Global::mapNeedShowHPBar = {
    "mwmk",     "zysxzs11", "zysxzs12", "zysxzs13",  "zysxzs14", "zysxzs15", "zysxzs16",
    "zysxzs17", "zysxzs18", "zysxzs19", "zysxfs110", "zysxss11", "zysxss12", "zysxss13",
    "zysxss14", "zysxss15", "zysxss16", "zysxss17",  "zysxss18", "zysxss19", "zysxss110",
    "zysxzs2",  "zysxfs2",  "zysxgjs2", "zysxss2",   "dqz",      "dfdj",     "lxmk1",
    "lxmk2",    "lxmk3",    "lxmk4",    "lxmk5",     "lxmk6",
};
