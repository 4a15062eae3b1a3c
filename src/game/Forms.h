// The screens of the game. A name from a table or a saved text shows one of these or nothing.
#pragma once

void RegisterForms();
