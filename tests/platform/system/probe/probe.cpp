// Gives the Module test a function to find by its plain C name and call, expecting 42.
extern "C" int probeAnswer();
extern "C" int probeAnswer()
{
    return 42;
}
