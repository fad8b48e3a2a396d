#pragma once

namespace sandbox {

class Session;

// Gives back what he may do so many times a day, in dungeons, against bosses, in battles, mines
// and shops, and for the daily boxes. What he has reached stays. Guilds count by the date
// themselves.
void renewDailyCounts(Session& session);

}
