/*
 * Checks that an order's stage follows from its value and its target.
 */
#include "data/records/OrderInfo.h"

#include <gtest/gtest.h>

TEST(OrderInfoTest, ReportsProgressTowardsTheTarget) {
    OrderInfo order;
    order.InitDefault();
    order.Value = 5;
    EXPECT_EQ(order.GetStage(), 0) << "without a target";
    // With a target of 3, value -1 gives stage 0, values 0 and 2 give 1, and values 3 and 4 give
    // 2.
    struct { int value, stage; } cases[] = {{-1, 0}, {0, 1}, {2, 1}, {3, 2}, {4, 2}};
    for (auto c : cases) {
        order.UpdateInfo(7, c.value, PropInfo::GetNew(1, 3), {PropInfo::GetNew(3, 20)}, true, 60);
        EXPECT_EQ(order.GetStage(), c.stage) << c.value;
    }
    EXPECT_EQ(order.orderId, 7);
    EXPECT_EQ(order.RewardValueProps.size(), 1u);
    EXPECT_TRUE(order.IsAutoOrder);
    EXPECT_EQ(order.CD, 60);
}
