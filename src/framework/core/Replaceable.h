// A service that has a standard implementation, whose place another one can take:
//
//   static inline Replaceable<ICurrencyConverter, SimpleCurrencyConverter> CurrencyConverter;
//   CurrencyConverter->TryConvert(item);
//   CurrencyConverter.Set(std::make_unique<GenerousConverter>());
#pragma once

#include <memory>

template <class Service, class Standard>
class Replaceable {
public:
    Service& Get() { return other ? *other : standard; }
    Service* operator->() { return &Get(); }
    // Null restores the standard one.
    void Set(std::unique_ptr<Service> service) { other = std::move(service); }

private:
    Standard standard;
    std::unique_ptr<Service> other;
};
