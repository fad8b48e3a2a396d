#pragma once

// For what covers the screen and ends unforeseen, as a talk or a film does: for a moment no tap
// reaches what comes into sight, since the player still means what has gone.
void restTaps();
