/*
 * Replays tags and text against a stack of open elements and gathers the text that is not ignored
 * into stretches. A start tag goes through findPlace, which closes or implies elements until the
 * new one fits; an end tag closes elements from the inside until it meets its own. Counters by
 * name sum up what the open elements include and exclude, so open() and close() must mirror each
 * other exactly. Markup that may belong to a sentence waits in `strayLength` until text follows it
 * directly.
 */
#include "client/data/sgml/structure.h"

#include "client/data/sgml/markup.h"

#include <algorithm>

namespace sgml {

namespace {

// No page needs more; a document type whose omitted tags lead in a circle ends here.
constexpr std::size_t deepestElement = 10000;

class TooDeep
{};

struct OpenElement
{
    Name name = noName;
    const CSgmlElement* definition = nullptr; // none for an element that no DTD knows
    std::vector<Name> candidates;             // for the next start tag, in a sequence
};

class StructureBuilder
{
public:
    // The counters get their size here and are indexed by name, so the items must have been
    // scanned, and their names interned, before a builder is made.
    StructureBuilder(Name documentType, const Definitions& definitions, ErrorLog& errors)
        : documentType(documentType), definitions(definitions), errors(errors),
          openCount(definitions.names.size()), includedCount(openCount), excludedCount(openCount)
    {}

    std::vector<SgmlStretch> build(const std::vector<CSgmlPos>& items)
    {
        // Comments and foreign tags are sorted out before endTag and startTag, which would report
        // a foreign name as undefined and change the stack for it.
        for (const CSgmlPos& item : items)
            if (item.kind == CSgmlPos::Kind::Data)
                append(item);
            else if (item.kind == CSgmlPos::Kind::Comment)
                keepBetween(item);
            else if (isForeign(item.name))
                keepBetween(item);
            else if (item.kind == CSgmlPos::Kind::EndTag)
                endTag(item);
            else
                startTag(item);
        // The result is moved out, so a builder serves for one call.
        return std::move(stretches);
    }

private:
    void append(const CSgmlPos& item)
    {
        // `strayLength` is left as it is here, because closeIgnored may still add the whole
        // ignored element to it.
        if (ignoredDepth > 0)
            return;
        // With a stretch at 10 of length 5 and 4 bytes of stray markup, an item of length 6 at 19
        // touches and makes the length 15. An item at 20 begins a new stretch, and the stray bytes
        // belong to neither.
        if (touchesText(item))
            stretches.back().length += strayLength + item.length;
        else
            stretches.push_back({item.offset, item.length, isPreformatted()});
        strayLength = 0;
    }

    // One preformatted element anywhere on the stack is enough. The answer is taken when a stretch
    // begins and not changed when it grows.
    bool isPreformatted() const { return std::ranges::any_of(openKinds, &CSgmlElement::isPreformatted); }

    bool touchesText(const CSgmlPos& item) const
    {
        return !stretches.empty() &&
               stretches.back().offset + stretches.back().length + strayLength == item.offset;
    }

    // An end tag without its element belongs to the text around it. With text on one side only it is no part
    // of the sentence.
    void appendStray(const CSgmlPos& endTag)
    {
        // A translated tag counts as text and may even begin a stretch; another tag only waits
        // behind a stretch that it touches.
        const CSgmlElement* definition = definitions.element(endTag.name);
        if (definition && definition->isTranslated)
            append(endTag);
        else if (ignoredDepth == 0 && touchesText(endTag))
            strayLength += endTag.length;
    }

    // "<o:p>", which no DTD has.
    bool isForeign(Name name) const
    {
        return !definitions.element(name) && definitions.names.text(name).find(':') != std::string::npos &&
               definitions.isInline(name);
    }

    // Markup without text that belongs to a sentence only when it stands inside one.
    void keepBetween(const CSgmlPos& item)
    {
        if (ignoredDepth == 0 && item.length <= longestEmbedded && definitions.isInline(item.name) &&
            touchesText(item))
            strayLength += item.length;
    }

    // A small picture or formula in a sentence, with all that is in it.
    void closeIgnored(const CSgmlPos& tag)
    {
        // Has to run after close(): keepBetween accepts the range only when `ignoredDepth` is back
        // at zero, which holds for the outermost ignored element. With its start tag at 40 and an
        // end tag of 6 bytes at 90, the range is 56 bytes long.
        const CSgmlElement* definition = definitions.element(tag.name);
        const std::size_t length = tag.offset + tag.length - ignoredStart;
        if (definition && definition->isIgnored)
            keepBetween({ignoredStart, length, CSgmlPos::Kind::Data, tag.name});
    }

    void open(Name name)
    {
        // Checked before anything is counted; abortScan throws, and collectStretches catches it.
        if (elements.size() == deepestElement)
            abortScan(u"要素の入れ子が深すぎるため、解析を中止しました。");
        const CSgmlElement* definition = definitions.element(name);
        elements.push_back({name, definition, {}});
        const bool isFirst = openCount[name]++ == 0;
        if (!definition)
            return;
        // A definition is listed for the first open element of its name only, so repeated nesting
        // does not lengthen the searches through `openKinds`.
        if (isFirst)
            openKinds.push_back(definition);
        ignoredDepth += definition->isIgnored;
        // These are counts and not flags, since two open elements can include the same name, which
        // stays included until both are closed.
        for (const Name included : definition->inclusions)
            ++includedCount[included];
        for (const Name excluded : definition->exclusions)
            ++excludedCount[excluded];
        if (definition->isSequence)
            elements.back().candidates = definition->firstCandidates();
    }

    // Takes back all that open() counted. Popping `openKinds` removes the right entry because
    // elements close in reverse order: all kinds first opened after this one are gone already.
    void close()
    {
        const OpenElement& element = elements.back();
        const bool wasLast = --openCount[element.name] == 0;
        if (element.definition) {
            if (wasLast)
                openKinds.pop_back();
            ignoredDepth -= element.definition->isIgnored;
            for (const Name included : element.definition->inclusions)
                --includedCount[included];
            for (const Name excluded : element.definition->exclusions)
                --excludedCount[excluded];
        }
        // Comes last, since `element` refers to the entry that is removed.
        elements.pop_back();
    }

    void endTag(const CSgmlPos& tag)
    {
        const CSgmlElement* definition = definitions.element(tag.name);
        if (!definition)
            errors.undefinedTag(definitions.names.text(tag.name));
        const bool isEmpty = definition && definition->content == CSgmlElement::Content::Empty;
        if (isEmpty && openCount[tag.name] == 0) { // "<br></br>"
            if (definition->isTranslated)
                append(tag);
            return;
        }
        // In "<ul><li>text</ul>" an "li" whose end tag may be left out is closed on the way, then
        // "ul" matches. At the first element that cannot end here the tag is reported as
        // misplaced; what was closed before stays closed.
        for (; !elements.empty(); close()) {
            if (elements.back().name == tag.name) {
                // Appended while the element is still open, so its end tag is treated like its
                // content.
                if (definition && definition->isTranslated)
                    append(tag);
                close();
                return closeIgnored(tag);
            }
            if (!endsAtEndTag(tag.name)) {
                errors.misplacedEndTag(definitions.names.text(tag.name));
                return appendStray(tag);
            }
        }
    }

    bool endsAtEndTag(Name name) const
    {
        // Whether the innermost element may be closed in passing by the end tag of another. If its
        // own end tag is required, only that of its direct parent does so: with "p" and "b" open,
        // "</p>" closes "b" too, but with "p", "b" and "i" open it is misplaced.
        const CSgmlElement* definition = elements.back().definition;
        if (definition && definition->hasNoElements())
            return true;
        if (definition && definition->endOmissible)
            return openCount[name] > 0;
        return elements.size() > 1 && elements[elements.size() - 2].name == name;
    }

    void startTag(const CSgmlPos& tag)
    {
        const CSgmlElement* definition = definitions.element(tag.name);
        if (!definition)
            errors.undefinedTag(definitions.names.text(tag.name));
        // Comes before the tag is appended, as it may close an ignored element, after which text
        // counts again.
        if (!findPlace(tag.name))
            return;
        if (definition && definition->isTranslated)
            append(tag);
        // Set before open() raises `ignoredDepth`; tags inside an ignored element then leave the
        // start of the outermost one alone.
        if (ignoredDepth == 0)
            ignoredStart = tag.offset;
        open(tag.name);
        const bool isEmpty = definition && definition->content == CSgmlElement::Content::Empty;
        // An empty element that needs an end tag stays open to wait for it, unless the start tag
        // closes itself.
        if (tag.isClosed || (isEmpty && definition->endOmissible)) {
            close();
            closeIgnored(tag);
        }
    }

    // Ends and implies elements until `name` can begin in the innermost one. False for the start tag of the
    // document element itself: that element is implied by the first tag inside it.
    bool findPlace(Name name)
    {
        bool mayImply = true;
        for (int implied = 0;;) {
            if (elements.empty()) {
                // The document element is opened once at most. After it was closed, or without a
                // document type, a start tag may begin at the top level.
                if (documentType == noName || isDocumentOpen)
                    return true;
                if (name == documentType)
                    return false;
                isDocumentOpen = true;
                open(documentType);
            }
            switch (fate(name, mayImply)) {
            case Fate::Child:
                return true;
            case Fate::Implied:
                ++implied;
                break;
            case Fate::End:
                if (implied > 0) { // what was implied for this very tag did not take it
                    // Suppose "body" was implied for a tag and then turns out not to take it:
                    // "body" is closed again, and from here on nothing is implied for this tag.
                    // Otherwise the same element could be implied over and over where a group
                    // repeats.
                    mayImply = false;
                    --implied;
                }
                close();
            }
        }
    }

    // With Implied the new element is already on the stack and the question is put again inside
    // it; with End the closing is left to findPlace.
    enum class Fate { Child, Implied, End };

    // What a start tag means for the innermost element.
    Fate fate(Name name, bool mayImply)
    {
        const CSgmlElement* definition = elements.back().definition;
        // The order of the tests sets the precedence: an exclusion by any open element beats an
        // inclusion, and an inclusion beats the element's own content. An element without a
        // definition ends at the next start tag.
        if (!definition || excludedCount[name] > 0)
            return Fate::End;
        const bool endOmissible = definition->endOmissible;
        if (endOmissible && definition->hasNoElements())
            return Fate::End;
        if (includedCount[name] > 0)
            return Fate::Child;
        if (definition->mayHold(name))
            return chooseCandidate(name, mayImply);
        // In "<p>one<p>two" the second "p" ends the first, if "p" may not hold itself and its end
        // tag can be left out.
        if (definition->hasNoElements() || (endOmissible && elements.back().name == name))
            return Fate::End;
        if (definition->isSequence && mayImply && implyCandidate(name))
            return Fate::Implied;
        // An element of the same name ends here even if its end tag is required, but only after
        // implying one between the two was tried.
        if (elements.back().name == name || (endOmissible && isTakenOutside(name)))
            return Fate::End;
        // Nothing fits, so a warning is logged and the tag is still given a place: beside the
        // element if that may end silently, otherwise inside it.
        errors.misplacedStartTag(definitions.names.text(name));
        return endOmissible ? Fate::End : Fate::Child;
    }

    bool canBeImplied(Name candidate, Name content) const
    {
        const CSgmlElement* definition = definitions.element(candidate);
        return definition && definition->startOmissible && definition->mayHold(content);
    }

    void advancePast(Name matched)
    {
        elements.back().candidates = elements.back().definition->candidatesAfter(matched);
    }

    // Follows the order of a sequence. An earlier candidate that can be implied goes before a
    // later one that is `name` itself. An element that is no sequence has no candidates and leads
    // straight to Child; a name out of order does too, since fate() has found that the element may
    // hold it.
    Fate chooseCandidate(Name name, bool mayImply)
    {
        // Candidates can come round again; each needs to be tried once.
        for (std::size_t tries = elements.back().definition->names.size(); tries > 0; --tries) {
            // Refers to a list that advancePast replaces and open() may move, so each branch
            // returns right after calling them.
            const std::vector<Name>& candidates = elements.back().candidates;
            for (const Name candidate : candidates) {
                if (candidate == name) {
                    advancePast(name);
                    return Fate::Child;
                }
                if (mayImply && canBeImplied(candidate, name)) {
                    implyElement(candidate);
                    return Fate::Implied;
                }
            }
            // An element that may be left out altogether, as it only holds text.
            if (candidates.size() != 1 || !canBeImplied(candidates.front(), definitions.pcdata))
                break;
            // If a title that only holds text is due and a paragraph comes, the title is passed
            // over and the next try looks at what follows it.
            advancePast(candidates.front());
        }
        return Fate::Child;
    }

    bool implyCandidate(Name name)
    {
        // Reached for a name that the innermost element cannot hold itself, but perhaps through
        // one that is due now.
        for (const Name candidate : elements.back().candidates)
            if (canBeImplied(candidate, name)) {
                implyElement(candidate);
                return true;
            }
        return false;
    }

    void implyElement(Name name)
    {
        // Must come before open(), while the parent is still the innermost element.
        advancePast(name);
        open(name);
    }

    bool isTakenOutside(Name name) const
    {
        // Asks whether ending the innermost element could help at all: some open kind must take
        // the name directly or through an element it can imply. The position in a sequence is not
        // looked at.
        return std::any_of(openKinds.begin(), openKinds.end(), [&](const CSgmlElement* element) {
            return element->mayHold(name) ||
                   (element->isSequence &&
                    std::any_of(element->names.begin(), element->names.end(),
                                [&](Name inner) { return canBeImplied(inner, name); }));
        });
    }

    const Name documentType;
    const Definitions& definitions;
    ErrorLog& errors;
    std::vector<OpenElement> elements;
    std::vector<const CSgmlElement*> openKinds; // each definition once, in the order of `elements`
    std::vector<int> openCount, includedCount, excludedCount; // by name, over all open elements
    int ignoredDepth = 0;
    std::size_t ignoredStart = 0; // of the outermost ignored element
    bool isDocumentOpen = false;
    std::vector<SgmlStretch> stretches;
    std::size_t strayLength = 0; // of the markup behind the last stretch that may yet belong to it
};

} // namespace

std::vector<SgmlStretch> collectStretches(const std::vector<CSgmlPos>& items, Name documentType,
                                          const Definitions& definitions, ErrorLog& errors)
{
    try {
        return StructureBuilder(documentType, definitions, errors).build(items);
    } catch (const ScanAborted& reason) {
        // An abort becomes an error in the log, and the caller gets no stretches.
        errors.error(reason);
        return {};
    }
}

} // namespace sgml
