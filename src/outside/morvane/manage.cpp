/*
 * Keeps one engine connection for each client and decides which server stands behind it. Init
 * turns the server table into one program path and one user engine holder per direction, and
 * Connect gives null until that has succeeded. Connect then makes a connection or hands out the
 * client's present one, which the client map owns until Release or a change of direction. With
 * Servers::One the connections of a direction share one EngineServers object, otherwise each gets
 * its own. Term closes the servers but leaves the map alone, so pointers already handed out stay
 * valid.
 */
#include "outside/morvane/morvane.h"

#include "outside/kelpra/kelpra.h"
#include "outside/morvane/server_connection.h"

#include "platform/settings/settings_store.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <map>

using platform::Path;

namespace {

constexpr int Directions = 2;

// The table names "ej\bin\rukej11M.exe"; the file has no such ending here.
Path programOf(const Path& systemFolder, const std::string& stored)
{
    // Tries the stored name as it stands, then the same path without its ending. The second path
    // is returned untested, so the caller has to check it with isProgram.
    const Path path = platform::resolveCase(systemFolder / platform::fromStored(stored));
    return isProgram(path) ? path : platform::resolveCase(Path(path).replace_extension());
}

const char* nameOf(int direction)
{
    return direction == DirectionEJ ? "ej" : "je";
}

// Where a user puts an engine in place of the shipped one, for translations.
Path userEngineFile(int direction)
{
    return platform::SettingsStore::folder() / "engines" / nameOf(direction);
}

} // namespace

struct CMorvaneManage::State
{
    struct Client
    {
        int direction = 0;
        std::unique_ptr<CMorvaneBase> connection;
        // acting feeds the count behind IsUse; active is only kept for IsActivate. Replacing the
        // entry for another direction puts acting back to false.
        bool active = false, acting = false;
    };

    Servers mode = Servers::Several;
    ConnectionFactory factory; // of a test
    int timeOut = 0, result = EngineResult::Ok;
    bool isReady = false;
    std::array<Path, Directions> programs;
    // Filled by connect() at the first need and only with Servers::One.
    std::array<std::shared_ptr<EngineServers>, Directions> shared;
    std::array<std::shared_ptr<UserEngines>, Directions> userEngines;
    std::map<MorvaneClient*, Client> clients;

    // Null when the direction has no program. A factory goes first and needs no program; it takes
    // the client by reference, so the caller must have ruled out null.
    std::unique_ptr<CMorvaneBase> connect(int direction, MorvaneClient* client, int limit)
    {
        if (factory)
            return factory(direction, *client, limit);
        const std::size_t index = static_cast<std::size_t>(direction);
        if (programs[index].empty())
            return nullptr;
        // Even a connection with servers of its own shares the user engine holder with the others
        // of its direction.
        const auto make = [&] {
            return std::make_shared<EngineServers>(programs[index], nameOf(direction), userEngines[index]);
        };
        if (mode == Servers::One && !shared[index])
            shared[index] = make();
        return std::make_unique<ServerConnection>(direction, client, limit,
                                                  mode == Servers::One ? shared[index] : make());
    }
    const Client* find(MorvaneClient* client) const
    {
        const auto found = clients.find(client);
        return found == clients.end() ? nullptr : &found->second;
    }
    int actions(int direction) const
    {
        return static_cast<int>(std::ranges::count_if(clients, [direction](const auto& entry) {
            return entry.second.direction == direction && entry.second.acting;
        }));
    }
};

CMorvaneManage::CMorvaneManage(Servers servers) : state(std::make_unique<State>())
{
    state->mode = servers;
}

CMorvaneManage::CMorvaneManage(ConnectionFactory factory, Servers servers) : CMorvaneManage(servers)
{
    state->factory = std::move(factory);
}

// Defined here because State is incomplete in the header, and unique_ptr needs the full type to
// delete it.
CMorvaneManage::~CMorvaneManage() = default;

bool CMorvaneManage::IsMultiServer() const
{
    return state->mode == Servers::Several;
}

bool CMorvaneManage::Init(const Path& systemFolder, int timeOut, bool forcedStart,
                          const std::vector<DengineSet>& servers)
{
    state->timeOut = timeOut;
    state->result = EngineResult::Ok;
    for (const DengineSet& server : servers) {
        if (server.kind < 0 || server.kind >= Directions)
            continue;
        Path& program = state->programs[static_cast<std::size_t>(server.kind)];
        // The first usable row of a direction wins. A path that is no program is emptied again
        // below, which lets a later row of the same kind fill the place.
        if (program.empty())
            program = programOf(systemFolder, server.path);
        if (isProgram(program) || state->factory)
            continue;
        TRACE_LINE(TraceLevel::Error,
                   "translation server " + program.string() + " is not there or no program");
        program.clear();
    }
    // Has to be done before isReady is set, as connect() passes these holders on to the servers it
    // makes.
    for (int direction = 0; direction < Directions; ++direction)
        state->userEngines[static_cast<std::size_t>(direction)] =
            std::make_shared<UserEngines>(userEngineFile(direction), nameOf(direction));
    const bool isComplete = std::ranges::none_of(state->programs, &Path::empty) || state->factory;
    if (!isComplete)
        state->result = EngineResult::NotStarted;
    state->isReady = isComplete;
    // A server that cannot even start is better known now than in the middle of a text.
    for (int direction = 0; isComplete && forcedStart && !state->factory && direction < Directions;
         ++direction) {
        // The trial must answer a settings request within the time-out. One direction that fails
        // ends the loop and leaves the whole manager not ready, though both programs are there.
        ServerProcess trial(state->programs[static_cast<std::size_t>(direction)], {nameOf(direction)});
        nlohmann::json answer;
        state->result = trial.ask({{"request", "settings"}}, answer, timeOut);
        if (state->result != EngineResult::Ok)
            return state->isReady = false;
    }
    return isComplete;
}

void CMorvaneManage::Term()
{
    // Comes first so that Connect refuses from here on.
    state->isReady = false;
    for (const auto& engines : state->userEngines)
        if (engines)
            engines->close();
    for (auto& [client, entry] : state->clients)
        if (auto* connection = dynamic_cast<ServerConnection*>(entry.connection.get()))
            connection->close();
    state->shared = {};
}

std::string CMorvaneManage::GetEngineVersion(int direction) const
{
    // Looked up at each call, so the answer follows a user engine that is put in place or removed
    // meanwhile.
    const bool own = isProgram(userEngineFile(direction));
    return platform::toCp932(own ? u"ユーザー設定の翻訳エンジン" : u"辞書翻訳エンジン 1.0").text;
}

CMorvaneBase* CMorvaneManage::Connect(int direction, MorvaneClient* client, int timeOut, bool)
{
    if (!state->isReady || !client || direction < 0 || direction >= Directions)
        return nullptr;
    State::Client& entry = state->clients[client];
    // Asking for the other direction destroys the old connection, whose pointer must then no
    // longer be used. Asking again for the same direction gives the same pointer and ignores a
    // different time-out.
    if (!entry.connection || entry.direction != direction) {
        entry = {};
        entry.direction = direction;
        entry.connection = state->connect(direction, client, timeOut > 0 ? timeOut : state->timeOut);
    }
    if (!entry.connection) {
        // The lookup above has already inserted an entry; without this, find() would report a
        // client that has no connection.
        state->clients.erase(client);
        return nullptr;
    }
    entry.active = true;
    return entry.connection.get();
}

void CMorvaneManage::DisConnect(MorvaneClient* client)
{
    SetActivate(0, client, false);
    const auto found = state->clients.find(client);
    // A shared server is left running for the other connections. The connection object stays in
    // the map in both modes.
    if (found != state->clients.end() && state->mode == Servers::Several)
        if (auto* connection = dynamic_cast<ServerConnection*>(found->second.connection.get()))
            connection->rest();
}

void CMorvaneManage::Release(MorvaneClient* client)
{
    state->clients.erase(client);
}

void CMorvaneManage::SetActivate(int, MorvaneClient* client, bool active)
{
    if (const auto found = state->clients.find(client); found != state->clients.end())
        found->second.active = active;
}

bool CMorvaneManage::IsActivate(MorvaneClient* client) const
{
    const State::Client* entry = state->find(client);
    return entry && entry->active;
}

void CMorvaneManage::SetAction(int direction, MorvaneClient* client, bool acting)
{
    const auto found = state->clients.find(client);
    // A call for another direction than the entry's is ignored, so the late end of an old run
    // cannot clear the flag of a new one.
    if (found != state->clients.end() && found->second.direction == direction)
        found->second.acting = acting;
}

bool CMorvaneManage::IsAction(int direction, MorvaneClient* client) const
{
    const State::Client* entry = state->find(client);
    return entry && entry->direction == direction && entry->acting;
}

bool CMorvaneManage::IsUse(int direction, int* actions) const
{
    const int running = state->actions(direction);
    // The count is written even when the answer is false. With Servers::One and a single run in
    // DirectionEJ, that direction gives false and 1, the other true and 0.
    if (actions)
        *actions = running;
    return state->isReady && (state->mode == Servers::Several || running == 0);
}
