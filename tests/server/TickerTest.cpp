#include "server/Ticker.h"
#include <gtest/gtest.h>
#include <stdexcept>

TEST(Ticker, GoesOnAfterAFailure) {
    boost::asio::io_context context;
    int ticks = 0;
    const OrdovaServer::Ticker ticker(context, std::chrono::milliseconds(1), [&] {
        if (++ticks == 1) throw std::runtime_error("the store is locked");
    });
    EXPECT_THROW(context.run_one_for(std::chrono::seconds(10)), std::runtime_error);
    EXPECT_EQ(context.run_one_for(std::chrono::seconds(10)), 1u);
    EXPECT_EQ(ticks, 2);
}
