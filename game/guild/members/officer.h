#pragma once

bool isOfficerElseTold();  // the leader or his deputy; others read that they aren't
