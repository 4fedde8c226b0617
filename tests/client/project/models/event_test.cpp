/*
 * Pins down how events are raised, how a collection reports its changes through them, and how
 * scoped guards restore values. Handlers get a sender and a pointer to the raised argument, so
 * they can write an answer that the caller reads afterwards. The event tests also change, end or
 * interrupt an event from within its own handlers.
 */
#include "client/project/models/guards.h"
#include "client/project/models/observable_collection.h"

#include <gmock/gmock.h>

using namespace mavo;

namespace {

TEST(Event, CallsHandlersInOrderAndReadsTheirAnswers)
{
    // In the first round the first handler writes "a", adds a late handler and cuts off the third,
    // so only "b" follows. In the second round "b" is disconnected and the late handler of round
    // one is heard: "az". The one added in round two is not.
    Event<std::string> event;
    ScopedConnection last;
    event.Connect([&](void*, std::string* text) {
        *text += 'a';
        event.Connect([](void*, std::string* late) { *late += 'z'; }); // heard from the next time on
        last = {};
    });
    Connection second = event.Connect([](void* sender, std::string* text) { *text += sender ? 'b' : '-'; });
    last = event.Connect([](void*, std::string* text) { *text += 'c'; });
    std::string answer;
    event.Raise(&event, answer);
    EXPECT_EQ(answer, "ab");
    second.Disconnect();
    answer.clear();
    event.Raise(&event, answer);
    EXPECT_EQ(answer, "az");
}

TEST(Event, NobodyHearsOfAnOwnerThatAHandlerEnded)
{
    auto event = std::make_unique<Event<int>>();
    // Destroys the event while it is being raised, so Raise() must not touch its own members after
    // this handler returns.
    event->Connect([&](void*, int*) { event.reset(); });
    event->Connect([](void*, int* number) { *number = 2; });
    int number = 1;
    event->Raise(nullptr, number);
    EXPECT_EQ(number, 1);
}

TEST(Event, ExceptionOfAHandlerSkipsTheRest)
{
    Event<int> event;
    event.Connect([](void*, int*) { throw Exception(u"x"); });
    event.Connect([](void*, int* number) { *number = 2; });
    int number = 1;
    EXPECT_THROW(event.Raise(nullptr, number), Exception);
    EXPECT_EQ(number, 1);
}

TEST(NotifyPropertyChanged, TellsWhichPropertyHasChanged)
{
    NotifyPropertyChanged model;
    std::u16string name;
    model.PropertyChanged.Connect([&](void*, PropertyChangedEventArgs* args) { name = args->Name; });
    model.RaisePropertyChanged(u"Title");
    EXPECT_EQ(name, u"Title");
}

using Item = std::shared_ptr<int>;

std::string describe(const std::vector<Item>& items)
{
    std::string text;
    for (const Item& item : items)
        text += std::to_string(*item);
    return text;
}

TEST(ObservableCollection, ReportsEachChangeAfterIt)
{
    ObservableCollection<Item> list;
    std::vector<std::string> events;
    list.CollectionChanged.Connect([&](void* sender, CollectionChangedEventArgs<Item>* args) {
        // A void pointer carries no type, so the sender has to be exactly the address of the base
        // class part.
        EXPECT_EQ(sender, static_cast<NotifyPropertyChanged*>(&list));
        // Reads as action, new items at their index, old items at theirs, and the count, which
        // already includes the change.
        events.push_back(std::to_string(args->Action.Value()) + " +" + describe(args->NewItems) + "@" +
                         std::to_string(args->NewStartingIndex) + " -" + describe(args->OldItems) + "@" +
                         std::to_string(args->OldStartingIndex) + " of " + std::to_string(list.Count()));
    });
    const Item one = std::make_shared<int>(1), two = std::make_shared<int>(2),
               three = std::make_shared<int>(3);
    // Returns an empty text if nothing was reported, so the same helper shows that a call without
    // effect stays silent.
    const auto eventOf = [&](auto&& change) {
        events.clear();
        change();
        return events.empty() ? std::string() : events.size() == 1 ? events[0] : "several";
    };
    EXPECT_EQ(eventOf([&] { list.Add(one); }), "0 +1@0 -@-1 of 1");
    EXPECT_EQ(eventOf([&] { list.Insert(0, two); }), "0 +2@0 -@-1 of 2");
    EXPECT_EQ(eventOf([&] { list.Insert(2, three); }), "0 +3@2 -@-1 of 3");
    // With three items, index 3 would still append; 4 lies beyond the end and is ignored.
    EXPECT_EQ(eventOf([&] { list.Insert(4, three); }), "");
    EXPECT_EQ(eventOf([&] { list.Move(0, 2); }), "3 +2@2 -2@0 of 3"); // 1 3 2
    EXPECT_EQ(eventOf([&] { list.Move(1, 1); }), "");
    EXPECT_EQ(eventOf([&] { list.Move(1, 3); }), "");
    EXPECT_EQ(eventOf([&] { list.Move(3, 1); }), "");
    EXPECT_EQ(eventOf([&] { list.SetAt(0, one); }), "");
    EXPECT_EQ(eventOf([&] { list.SetAt(0, two); }), "2 +2@0 -1@0 of 3"); // 2 3 2
    EXPECT_EQ(list.IndexOf(two), 0);
    // Items are compared as pointers: another 3 is not the 3 in the list.
    EXPECT_FALSE(list.Contains(std::make_shared<int>(3)));
    EXPECT_EQ(eventOf([&] { EXPECT_EQ(list.Remove(three), 1); }), "1 +@-1 -3@1 of 2");
    EXPECT_EQ(eventOf([&] { EXPECT_EQ(list.Remove(three), -1); }), "");
    EXPECT_EQ(eventOf([&] { list.RemoveAt(2); }), "");
    EXPECT_EQ(eventOf([&] { list.Clear(); }), "4 +@-1 -22@-1 of 0");
}

TEST(Guards, PutTheValueBack)
{
    int number = 1;
    std::atomic<bool> busy = true;
    {
        const AutoValue guard(number, 2);
        // Leaves the flag alone until the scope ends and then sets it to false, whatever it was
        // before.
        const AutoFalse end(busy);
        EXPECT_EQ(number, 2);
        EXPECT_TRUE(busy);
    }
    EXPECT_EQ(number, 1);
    EXPECT_FALSE(busy);
}

} // namespace
