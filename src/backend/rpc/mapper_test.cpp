#include <gtest/gtest.h>

#include "backend/rpc/enum_mapper.h"
#include "backend/rpc/message_mapper.h"
#include "backend/schema/common_message.pb.h"
#include "backend/schema/marketplace_message.pb.h"
#include "engine/text/platform.h"

namespace game {
namespace {

using schema::common::PhotonGame;

// The numbers differ from the back end's on purpose.
enum class MarketRequestType { PurchaseRequest, SaleRequest, NoneType };
ENUM_NAMES(MarketRequestType, {"NoneType", MarketRequestType::NoneType},
           {"SaleRequest", MarketRequestType::SaleRequest},
           {"PurchaseRequest", MarketRequestType::PurchaseRequest});
enum class Half { Unknown, Android };
ENUM_NAMES(Half, {"Unknown", Half::Unknown}, {"Android", Half::Android});

TEST(EnumMapperTest, MapsByName) {
    using Platforms = EnumMapper<schema::common::Platform, Platform>;
    EXPECT_EQ(Platforms::ToOriginal(schema::common::IOS), Platform::Ios);
    EXPECT_EQ(Platforms::ToProto(Platform::Ios), schema::common::IOS);
    using Types = EnumMapper<schema::marketplace::MarketRequestType, MarketRequestType>;
    EXPECT_EQ(Types::ToOriginal({schema::marketplace::SALE_REQUEST, schema::marketplace::NONE_TYPE}),
              (std::vector{MarketRequestType::SaleRequest, MarketRequestType::NoneType}));
    EXPECT_EQ(Types::ToProto(MarketRequestType::PurchaseRequest), schema::marketplace::PURCHASE_REQUEST);
    // A newer server sends more.
    EXPECT_THROW(Platforms::ToOriginal(schema::common::Platform(9)), KeyNotFoundException);
    using Halves = EnumMapper<schema::common::Platform, Half>;
    EXPECT_THROW(Halves::ToOriginal(schema::common::Unknown), InvalidOperationException);
}

struct Room {
    std::string region;
};

struct RoomMapper : MessageMapper<PhotonGame, Room> {
    std::shared_ptr<Room> ToOriginal(const PhotonGame& bean) const override {
        return std::make_shared<Room>(Room{bean.region()});
    }
};

TEST(MessageMapperTest, MapsListsInOrderAndRefusesAbsentOnes) {
    std::optional<std::vector<PhotonGame>> beans(2);
    (*beans)[0].set_region("eu");
    (*beans)[1].set_region("us");
    const RoomMapper mapper;
    const auto rooms = mapper.ToOriginalList(beans);
    ASSERT_EQ(rooms.size(), 2u);
    EXPECT_EQ(rooms[0]->region + rooms[1]->region, "euus");
    EXPECT_THROW(mapper.ToProtoList(rooms), NotSupportedException);
    beans.reset();
    try {
        mapper.ToOriginalList(beans);
        FAIL();
    } catch (const ArgumentNullException& error) {
        EXPECT_EQ(error.Parameter(), "beans");
    }
}

}  // namespace
}  // namespace game
