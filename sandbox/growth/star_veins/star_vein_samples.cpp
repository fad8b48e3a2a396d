/*
 * Opens two star vein windows by themselves, one with a fixed row of StarPulseDB, the other with a
 * given name and number.
 */
#include "sandbox/growth/star_veins/star_vein_samples.h"

#include "config/json_db.h"
#include "growth/star_veins/star_vein_rows.h"
#include "tables/StarPulseDB.h"

void StarVeinSamples::starveinpoint()
{
    open<StarVeinPointData>("starveinpoint")->show(*JsonDB::Get_StarPulseDB(406010103), true);
}

void StarVeinSamples::starveinpage()
{
    open<StarVeinXingIconData>("starveinpage")->Init("角宿", 1, true);
}
