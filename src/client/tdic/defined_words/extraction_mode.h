// While a document is being opened to look for its terms, commands that would disturb this are disabled.
#pragma once

class DefwordExtractMode
{
public:
    DefwordExtractMode() { ++count; }
    ~DefwordExtractMode() { --count; }
    DefwordExtractMode(const DefwordExtractMode&) = delete;
    DefwordExtractMode& operator=(const DefwordExtractMode&) = delete;
    static bool isOn() { return count > 0; }

private:
    inline static int count = 0;
};
