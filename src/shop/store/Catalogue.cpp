#include "shop/store/Catalogue.h"

#include "engine/Log.h"
#include "engine/assets/Settings.h"
#include "engine/data/JsonFields.h"

std::vector<ProductItem> ReadCatalogue(const std::string& json) {
    RCProducts catalogue;
    std::string error;
    if (json.empty()) return {};
    if (JsonFields::Read(catalogue, json, error) && !catalogue.products.empty()) return std::move(catalogue.products);
    Log::Error("the store's catalogue can't be read: {}", error.empty() ? "it has no products" : error);
    return {};
}

std::string BuiltInCatalogue() {
    std::vector<ProductItem> products = ReadCatalogue(Settings::Document("SHOP_IAP_PRODUCTIDS"));
    return products.empty() ? "" : JsonFields::Write(RCProducts{std::move(products)});
}
