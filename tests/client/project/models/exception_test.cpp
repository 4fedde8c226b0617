/*
 * Checks how a failure carries its message and the place it was made, how it reaches the user
 * through the presenter held by CmsgApi, and how names are found for enum values. That presenter
 * is shared by the process, so the message test puts in a recording one and restores the earlier
 * one at its end.
 */
#include "client/project/models/message_box.h"

#include "platform/text/cp932.h"

#include <gmock/gmock.h>

using namespace mavo;
using Answer = MessagePresenter::Answer;

namespace {

TEST(Exception, NamesItsPlace)
{
    const Exception failure(u"失敗しました。");
    // The exception is made one line above, hence the minus one; the two lines must stay together.
    const std::string line = std::to_string(__LINE__ - 1);
    EXPECT_EQ(platform::toUtf8(failure.FullText()), "失敗しました。 [exception_test.cpp (" + line + ")]");
    EXPECT_STREQ(failure.what(), "失敗しました。");
    EXPECT_EQ(failure.Type(), ExceptionType::Warning);
}

TEST(MessageBox, ShowsTheIconOfTheTypeAndGivesTheAnswer)
{
    RecordingPresenter presenter;
    MessagePresenter* const before = CmsgApi::instance().setPresenter(&presenter);
    // Indexed by the exception type; 1 and 3 both show the warning icon.
    const unsigned severities[] = {MessageKind::Error, MessageKind::Warning, MessageKind::Information,
                                   MessageKind::Warning};
    for (int type = 0; type < 4; ++type) {
        EXPECT_EQ(ShowException(Exception(u"100%1", type)), Answer::Ok);
        EXPECT_EQ(presenter.shown().back().kind, MessageKind::Box | severities[type]);
        EXPECT_EQ(presenter.shown().back().text, u"100%1");
    }
    presenter.prepare(Answer::No);
    EXPECT_EQ(ShowMessage(u"?", MessageKind::Question), Answer::No);
    CmsgApi::instance().setPresenter(before);
}

TEST(SafeEnum, CarriesUnknownValues)
{
    const DisplayNames<ExceptionType> names = {{ExceptionType::Warning, u"警告"},
                                               {ExceptionType::Error, u"エラー"}};
    // Warning was listed first, so the container orders the entries itself.
    EXPECT_EQ(names.begin()->first, ExceptionType::Error);
    EXPECT_EQ(DisplayName<ExceptionType>(names, ExceptionType::Warning), u"警告");
    EXPECT_EQ(DisplayName(names, ExceptionType(99)), u"");
    EXPECT_EQ(ExceptionType(99).Value(), 99);
}

} // namespace
