// Something that a feature is asked, and answers at that moment:
//
//   Question<bool()> isRunning = [] { return RaceActivityV2Model::Instance().IsRunning(); };
//   Question<int(int)> price = [id](int count) { return ... };
//
// It is kept for the whole run: a lambda captures only values and Refs.
#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

template <class Signature>
class Question;

template <class Answer, class... Args>
class Question<Answer(Args...)> {
public:
    Question() = default;
    template <class F>
    requires(!std::is_same_v<F, Question> && std::is_invocable_r_v<Answer, F&, Args...>)
        Question(F function)
        : body(static_cast<Body*>(new Held<F>(std::move(function)))) {}

    explicit operator bool() const { return body != nullptr; }
    // Nobody to answer: 0, false or empty.
    Answer operator()(Args... args) const {
        return body ? body->Ask(static_cast<Args&&>(args)...) : Answer();
    }

private:
    struct Body {
        virtual ~Body() = default;
        virtual Answer Ask(Args... args) = 0;
    };
    template <class F>
    struct Held : Body {
        explicit Held(F function) : function(std::move(function)) {}
        Answer Ask(Args... args) override { return function(static_cast<Args&&>(args)...); }
        F function;
    };
    std::shared_ptr<Body> body;
};

// Whether something may show now. Some filters also begin or end their event: they are asked only
// when the rules say so, in their order, and never twice.
using Filter = Question<bool()>;
using Filters = std::vector<Filter>;
// Every one says yes; after the first no the rest are not asked.
bool AllPass(const Filters& filters);

// The name of a form or an entrance, with the suffix of the skin that its event wears now.
using AssetNameModifier = Question<std::string(const std::string& originalName)>;
using AssetNameModifiers = std::vector<AssetNameModifier>;
// Each modifier works on the result of the one before it.
std::string Modified(std::string name, const AssetNameModifiers& modifiers);
