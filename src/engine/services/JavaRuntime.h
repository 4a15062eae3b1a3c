// The Java runtime of an Android phone. Other machines have none: there each call throws JavaError.
//
//   auto list = java.Create("java.util.ArrayList");
//   java.Call(list, "add", {java.Create("java.lang.Integer", {42})});
#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

struct JavaError : std::runtime_error {
    JavaError(std::string type, const std::string& message)
        : std::runtime_error(message), type(std::move(type)) {}
    std::string type;  // the class of the exception
};

class JavaRuntime {
public:
    using Object = std::shared_ptr<void>;  // the last copy releases it
    using Value = std::variant<Object, bool, int, std::string>;
    using Values = std::vector<Value>;

    virtual ~JavaRuntime() = default;
    virtual Object Create(const std::string& className, const Values& arguments = {}) = 0;
    virtual Value Call(const Object& object, const std::string& method,
                       const Values& arguments = {}) = 0;
    virtual Value CallStatic(const std::string& className, const std::string& method,
                             const Values& arguments = {}) = 0;
};
