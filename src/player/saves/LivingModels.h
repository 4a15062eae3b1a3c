// Every saved model that was made in this run, in the order of making.
#pragma once

#include <vector>

class SavedModel;

std::vector<SavedModel*>& LivingModels();
