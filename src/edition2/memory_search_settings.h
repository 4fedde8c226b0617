// Where translations come from, and the keywords that the user has searched the memory for: one record for
// all documents. It lies in the group TRANSMEM of the settings, whose defaults are the installation's.
#pragma once

#include "common/settings_accessor.h"

#include <string>
#include <vector>

// Bits of the kinds of output.
namespace OutputKind {
enum : int {
    ExactMatches = 0x1,
    SimilarMatches = 0x2,
    PatternMatches = 0x4,
    MachineTranslation = 0x10,
    PartialExactMatches = 0x200,
    PartialPatternMatches = 0x400,
    AutomaticPatternMatches = 0x1000,
};
}

class DdataAppParamTmSearch
{
public:
    void LoadTmSearchDefaults(const mavoretix::RegIniAccessor& installation);
    // The user's store, or a file of exported settings.
    void LoadTmSearch(const mavoretix::RegIniAccessor& store);
    void SaveTmSearch(mavoretix::RegIniAccessor& store) const;

    int GetTranOutputKinds() const { return kinds; }
    void ToggleTranOutputKinds(int bits) { kinds ^= bits; }
    // Those that the memory is asked for; 0: none.
    int GetTmSearchKinds() const { return kinds & ~OutputKind::MachineTranslation; }
    bool IsTmOnlyOutput() const { return kinds && !(kinds & OutputKind::MachineTranslation); }

    // Takes the blanks around the keyword away. False when nothing is left.
    bool AddKeywordHistory(std::string& keyword);

    std::vector<std::string> keywords; // the newest first
    std::string preferredKeyword;      // that the boxes show at the start

private:
    int kinds = OutputKind::ExactMatches | OutputKind::MachineTranslation;
    int defaultKinds = kinds;
    int keywordDialogShown = 0; // kept for others
};
