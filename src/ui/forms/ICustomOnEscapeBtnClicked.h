// A form that answers the back key itself, in place of being hidden.
#pragma once

class ICustomOnEscapeBtnClicked {
public:
    virtual ~ICustomOnEscapeBtnClicked() = default;
    virtual void OnEscapeBtnClicked() = 0;
};
