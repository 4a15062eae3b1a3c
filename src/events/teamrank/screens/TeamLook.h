#pragma once

class Image;
class LocalizedText;

// Shows a team's flag and name by the code that the database gives it. A team without a code, or
// with one that this version has no flag for, looks like the team "Default".
void ShowTeam(int team, Image& flag, LocalizedText& name);
