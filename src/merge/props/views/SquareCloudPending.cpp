// Plain answers, as if a cloud had no pictures.
#include "merge/props/views/SquareCloud.h"

void SquareCloud::SetToStaticImage() {}
void SquareCloud::BreakCloud(Action<> broken) {
    broken();
}
