// What waits for the end of one form, on its way to the next form of the same step:
//
//   HandOver rest(form.onHideCompleteAction.Take());
//   ui.ShowUIForm<Next>(Always([rest](Next& next) { rest.To(next.onHideCompleteAction); }),
//                 Always([rest] { rest.Run(); }));
#pragma once

#include <memory>

#include "engine/base/Action.h"

class HandOver {
public:
    explicit HandOver(ActionList waiting);
    // The next form is shown: it runs the actions when it is hidden.
    void To(ActionList& next) const;
    // The next form failed to show: nobody else would run them.
    void Run() const;

private:
    std::shared_ptr<ActionList> waiting;
};
