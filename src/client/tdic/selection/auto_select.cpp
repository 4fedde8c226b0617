/*
 * Scores dictionaries by looking up pieces of each sentence in an index of terms.
 * tdicOpenSelectIndex puts the index of one direction into a slot shared by the whole program, and
 * tdicAutoSelect needs that slot filled. There a Run first fetches the mask of each key, then
 * scans the sentences and ranks the keys. A failed lookup throws DamagedIndex, which ends the run
 * with -1.
 */
#include "client/tdic/selection/auto_select.h"

#include "client/tdic/selection/index_format.h"
#include "client/tdic/selection/select_index.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <memory>

namespace {

using Mode = CtdicSelectIndex::Mode;

std::array<std::unique_ptr<CtdicSelectIndex>, 2> indexes; // of English and of Japanese texts

std::unique_ptr<CtdicSelectIndex>* indexOf(char direction)
{
    return direction == 'E' ? &indexes[0] : direction == 'J' ? &indexes[1] : nullptr;
}

struct CtdicDictScore
{
    std::uint64_t mask;
    int score;
    std::string key;
};

class DamagedIndex
{};

class Run
{
public:
    Run(const CtdicSelectIndex& index, const std::vector<std::string>& keys) : index(index)
    {
        scores.reserve(32);
        // A key that the index does not know gets no entry, so it can never be chosen.
        for (const std::string& key : keys)
            for (const CtdicKeyHit& own : lookUp(SelectIndexFormat::dictionaryKey(key), Mode::Exact))
                scores.push_back({own.mask, 0, key});
    }

    void scanEnglish(std::string_view sentence)
    {
        std::string text;
        for (const char c : sentence)
            if (std::string_view(" \t\r\n").find(c) != std::string_view::npos)
                text += ' ';
            else if (std::string_view(".,:;!?\"<>[]#(){}").find(c) == std::string_view::npos)
                text += c;
        // The closing space lets the last word match too, since score wants a space after each
        // term. It also means that the search for the next space below always finds one.
        text += ' ';
        const std::string_view all = text;
        score(all);
        // Scores the text from each word to the end: "hard disk." becomes "hard disk ", then "disk
        // ". Doubled spaces give pieces that start with a space, which score passes over.
        for (std::size_t space = all.find(' '); space + 1 < all.size(); space = all.find(' ', space + 1))
            score(all.substr(space + 1));
    }

    void scanJapanese(std::string_view sentence)
    {
        std::string run;
        const auto finish = [&] {
            // The only space in a run is the one added here, so a term counts only when it fills
            // the whole run. A longer compound that merely begins with it gives no point.
            if (!run.empty())
                score(run + ' ');
            run.clear();
        };
        for (std::size_t i = 0; i < sentence.size();) {
            const auto lead = static_cast<unsigned char>(sentence[i]);
            // Bytes from 0xA0 to 0xDF stand alone, among them half-width katakana. 0x83 followed
            // by 0x41 gives 0x8341, a term character. A lead byte with nothing after it is taken
            // as a single one and ends the run.
            const bool isDouble = ((0x80 <= lead && lead <= 0x9F) || lead >= 0xE0) && i + 1 < sentence.size();
            const int code = isDouble ? lead * 256 + static_cast<unsigned char>(sentence[i + 1]) : lead;
            const std::size_t size = isDouble ? 2 : 1;
            if (isTermCharacter(code))
                run += sentence.substr(i, size);
            else
                finish();
            i += size;
        }
        finish();
    }

    // One clear winner, or all that share the first place; others while there are at most three.
    std::vector<std::string> best()
    {
        // The sort is stable and the keys came in sorted, so equal scores stay in the order of
        // their names.
        std::ranges::stable_sort(scores, std::greater(), &CtdicDictScore::score);
        std::vector<std::string> chosen;
        for (auto first = scores.begin(); first != scores.end() && first->score > 0;) {
            const auto end = std::find_if(
                first, scores.end(), [&](const CtdicDictScore& each) { return each.score != first->score; });
            // Dictionaries with equal scores come in together or not at all. Scores 5, 3, 3, 2
            // give the first three; 5, 3, 3, 3 give only the first; 4, 4, 4, 4 give all four, as
            // the first group has no limit.
            if (!chosen.empty() && chosen.size() + std::size_t(end - first) > 3)
                break;
            for (; first != end; ++first)
                chosen.push_back(first->key);
        }
        return chosen;
    }

private:
    // Katakana with its long vowel and middle dot, kanji and what lies above them.
    static bool isTermCharacter(int code)
    {
        return (0x8340 <= code && code <= 0x8396) || code == 0x815B || code == 0x8145 || code >= 0x889F;
    }

    // The result refers to `hits`, which the next lookup empties: finish with it before calling
    // again.
    const std::vector<CtdicKeyHit>& lookUp(std::string_view text, Mode mode)
    {
        hits.clear();
        if (!index.LookUp(text, mode, hits))
            throw DamagedIndex();
        return hits;
    }

    void score(std::string_view fragment)
    {
        if (fragment.starts_with(' ')) // no term does, but the dictionaries' own keys: "    music"
            return;
        // A prefix counts only if a word ends there: in "hard disk " both "hard" and "hard disk"
        // do, "har" does not. Each hit gives an entry one point at most, however many bits the
        // masks share.
        for (const CtdicKeyHit& hit : lookUp(fragment, Mode::CommonPrefix))
            if (hit.length < fragment.size() && fragment[hit.length] == ' ')
                for (CtdicDictScore& each : scores)
                    each.score += (each.mask & hit.mask) != 0;
    }

    const CtdicSelectIndex& index;
    std::vector<CtdicDictScore> scores;
    std::vector<CtdicKeyHit> hits;
};

} // namespace

bool tdicOpenSelectIndex(const platform::Path& folder, char direction)
{
    std::unique_ptr<CtdicSelectIndex>* slot = indexOf(direction);
    if (!slot)
        return false;
    *slot = std::make_unique<CtdicSelectIndex>();
    // An index opened earlier for this direction is already gone here, so a failure leaves the
    // slot empty.
    if (!(*slot)->Open(folder / "data" / (direction == 'E' ? "edsdb" : "jdsdb")))
        slot->reset();
    return *slot != nullptr;
}

int tdicAutoSelect(const std::vector<std::string>& sentences, char direction, std::vector<std::string>& keys,
                   int limitSeconds)
try {
    // This happens before the index is looked for, so even after -1 the caller's keys are sorted
    // and free of duplicates.
    std::ranges::sort(keys);
    keys.erase(std::ranges::unique(keys).begin(), keys.end());
    const std::unique_ptr<CtdicSelectIndex>* slot = indexOf(direction);
    if (!slot || !*slot)
        return -1;
    Run run(**slot, keys);
    using Clock = std::chrono::steady_clock;
    const Clock::time_point start = Clock::now();
    int count = 0;
    for (const std::string& sentence : sentences) {
        direction == 'E' ? run.scanEnglish(sentence) : run.scanJapanese(sentence);
        ++count;
        // Looked at only after a whole sentence: a limit of 0 reads exactly one, and a long
        // sentence can overrun the limit.
        if (limitSeconds >= 0 && Clock::now() - start >= std::chrono::seconds(limitSeconds))
            break;
    }
    keys = run.best();
    return count;
} catch (const DamagedIndex&) {
    return -1;
}

// Empties both slots, whichever were open. tdicAutoSelect answers -1 until an index is opened
// again.
void tdicCloseSelectIndexes()
{
    for (auto& index : indexes)
        index.reset();
}
