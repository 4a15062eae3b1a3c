/*
 * Takes the picture off the main background panel by setting null.
 */
#include "map/MapBackgrounds.h"

#include "engine/draw/Image.h"

FIELDS_OF_AFTER(MapMainBGPanel, UIForm, BG_Image)

void MapMainBGPanel::UnloadBg() {
    BG_Image->SetPicture(nullptr);
}
