// The engine's own side of App.
#pragma once

namespace App {
void DoLastWork();
void Forget();  // all listeners and settings: a run ended
}  // namespace App
