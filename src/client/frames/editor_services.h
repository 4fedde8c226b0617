// What the application makes at its start and lends to its windows for their whole life.
#pragma once

class CdataAppParam;
class CMorvaneManage;
class CommandTarget;
class CoptAccelDataMgr;
class MemoryAccess;
class OpenDocumentSettings;

namespace platform {
class Bus;
}

struct EditorServices
{
    CdataAppParam& settings;
    OpenDocumentSettings& documentSettings;
    CMorvaneManage& engine;
    CoptAccelDataMgr& accelerators;
    CommandTarget& application;     // the last target of every command
    platform::Bus* bus = nullptr;   // to the other programs of this user
    MemoryAccess* memory = nullptr; // none: the editor works without the memory module
    bool automated = false;         // started by another program
};
