// A list of shared objects that tells its views about every change, after the change and on the same thread.
// The sender of its events is its address as a NotifyPropertyChanged. Elements are equal when they are the
// same object.
#pragma once

#include "client/project/models/event.h"
#include "client/project/models/exception.h"

#include <algorithm>
#include <optional>

namespace mavo {

struct CollectionChangedActions
{
    enum Value : std::int32_t { Add, Remove, Replace, Move, Reset };
};
using CollectionChangedAction = SafeEnum<CollectionChangedActions>;

template <class Element> struct CollectionChangedEventArgs
{
    std::optional<Exception> Error;
    CollectionChangedAction Action = CollectionChangedAction::Reset;
    std::vector<Element> NewItems;
    int NewStartingIndex = -1;
    std::vector<Element> OldItems;
    int OldStartingIndex = -1;
};

template <class Element> class ObservableCollection : public NotifyPropertyChanged
{
public:
    using Args = CollectionChangedEventArgs<Element>;
    Event<Args> CollectionChanged;

    virtual std::size_t Count() const { return items.size(); }
    virtual Element At(std::size_t index) const { return items[index]; } // `index` is below Count()

    virtual void SetAt(std::size_t index, Element item)
    {
        if (items[index] == item)
            return;
        const Element old = std::exchange(items[index], item);
        raise(CollectionChangedAction::Replace, {item}, place(index), {old}, place(index));
    }

    virtual void Add(Element item) { Insert(items.size(), std::move(item)); }

    virtual void Clear() { raise(CollectionChangedAction::Reset, {}, -1, std::exchange(items, {}), -1); }

    virtual bool Contains(const Element& item) const { return IndexOf(item) >= 0; }

    // -1 when it is not there.
    virtual int IndexOf(const Element& item) const
    {
        const auto found = std::find(items.begin(), items.end(), item);
        return found == items.end() ? -1 : place(static_cast<std::size_t>(found - items.begin()));
    }

    // An index above Count() does nothing; neither does one outside the list in Move() and RemoveAt().
    virtual void Insert(std::size_t index, Element item)
    {
        if (index > items.size())
            return;
        items.insert(items.begin() + place(index), item);
        raise(CollectionChangedAction::Add, {item}, place(index), {}, -1);
    }

    virtual void Move(std::size_t from, std::size_t to)
    {
        if (from >= items.size() || to >= items.size() || from == to)
            return;
        const Element item = items[from];
        items.erase(items.begin() + place(from));
        items.insert(items.begin() + place(to), item);
        raise(CollectionChangedAction::Move, {item}, place(to), {item}, place(from));
    }

    // The place where it was, or -1.
    virtual int Remove(const Element& item)
    {
        const int index = IndexOf(item);
        if (index >= 0)
            RemoveAt(static_cast<std::size_t>(index));
        return index;
    }

    virtual void RemoveAt(std::size_t index)
    {
        if (index >= items.size())
            return;
        const Element old = items[index];
        items.erase(items.begin() + place(index));
        raise(CollectionChangedAction::Remove, {}, -1, {old}, place(index));
    }

private:
    static int place(std::size_t index) { return static_cast<int>(index); }

    void raise(CollectionChangedAction action, std::vector<Element> added, int newIndex,
               std::vector<Element> removed, int oldIndex)
    {
        Args args{std::nullopt, action, std::move(added), newIndex, std::move(removed), oldIndex};
        CollectionChanged.Raise(static_cast<NotifyPropertyChanged*>(this), args);
    }

    std::vector<Element> items;
};

} // namespace mavo
