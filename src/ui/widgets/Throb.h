// Lets a mark beat every two seconds, until its tweens are killed.
#pragma once

class Transform;

void Throb(Transform& mark);
