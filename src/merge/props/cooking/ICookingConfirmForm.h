// CookingConfirmPanel, as an instrument sees it. Its user data is the instrument, a Ref<PropLogic>.
#pragma once

class ICookingConfirmForm {
public:
    virtual ~ICookingConfirmForm() = default;
    // Orders want the dish and there is enough of it; or nobody wants it.
    virtual void SetMode(bool haveDemand) = 0;
};
