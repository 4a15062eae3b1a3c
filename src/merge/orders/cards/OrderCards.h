#pragma once

// The cards of orders and their parts, as layouts may name them.
void RegisterOrderCards();
