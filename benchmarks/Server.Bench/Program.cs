/*
 * Measures the game server against the plain socket and table of RawServer. One argument runs a
 * single part in a fresh temporary folder. Otherwise one server is measured first with two clients
 * in turns and then with 200 at once, and after it is closed the other parts run, each with
 * servers and a folder of its own. The raw server and its echo client stay open for GrownPlayer
 * and GuildChat, which measure against them.
 */
using System.Diagnostics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server;
using Kestrel.Tidewood.Server.Bench;

// ./bench Server [crowd | leaderboards | neighbours]
const int Rounds = 2000, Players = 200, ChangesEach = 50;

var folder = Directory.CreateTempSubdirectory("tidewood");
var design = DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content"));

// Takes exactly one argument, and any word but "crowd" and "neighbours" runs the leaderboards.
// With none, or with two, the whole series below runs.
if (args is [var part])
{
    await (part switch
    {
        "crowd" => Crowd.Run(design, folder),
        "neighbours" => Neighbours.Run(design, folder.FullName),
        _ => Leaderboards.Run(design, folder),
    });
    folder.Delete(recursive: true);
    return;
}

var start = Stopwatch.GetTimestamp();
var certificate = ServerCertificate.OfWorld(folder.FullName);
var server = await GameServer.Start(new()
{
    Design = design, DataFolder = folder.FullName, Certificate = certificate,
});
Figures.Title("Server");
Figures.Print("start", Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms");

using var player = await Client.Join(server.Address, "first");
// Reaches the same host and port as the first player, but by https, from which Join derives an
// encrypted socket.
using var guest = await Client.Join(new($"https://{server.Address.Authority}"), "guest");
await using var raw = await RawServer.Start(folder.FullName);
using var echo = await Client.Connect(raw.Address);

// In turns, so that a busy machine troubles all alike.
var bare = new Times();
var query = new Times();
var encryptedQuery = new Times();
var row = new Times();
var change = new Times();
var encryptedChange = new Times();
for (var i = 0; i < Rounds; i++)
{
    await bare.Add(() => echo.Ask(new ServerTimeRequest()));
    await query.Add(() => player.Ask(new ServerTimeRequest()));
    await encryptedQuery.Add(() => guest.Ask(new ServerTimeRequest()));
    await row.Add(raw.Save);
    // Player and guest send the same value with the same key, so that only the encryption differs
    // between the two.
    await change.Add(() => player.Ask(Change(i), key: i));
    await encryptedChange.Add(() => guest.Ask(Change(i), key: i));
}
Figures.Print("a query", query.Median, "µs");
Figures.Print("against a bare echo", query.Median / bare.Median, "×", atMost: 2);
Figures.Print("the same encrypted", encryptedQuery.Median / bare.Median, "×", atMost: 2);
Figures.Print("a saved change", change.Median, "µs");
// A saved change needs at least one exchange and one insert, so their medians are added: 50 µs and
// 150 µs make 200, and the limit lies at 400.
var rawChange = bare.Median + row.Median;
Figures.Print("against a bare echo and a bare transaction", change.Median / rawChange, "×", atMost: 2);
Figures.Print("the same encrypted", encryptedChange.Median / rawChange, "×", atMost: 2);

var crowd = await Task.WhenAll(Enumerable.Range(0, Players).Select(i => Client.Join(server.Address, $"player {i}")));
var busy = new Times();
start = Stopwatch.GetTimestamp();
// Each client sends its next change only after the answer to the last, so at most 200 are under
// way at once.
await Task.WhenAll(crowd.Select(async client =>
{
    for (var i = 0; i < ChangesEach; i++)
        await busy.Add(() => client.Ask(Change(i), key: i));
}));
// 200 players with 50 changes each make 10,000; done in 4 seconds, that is 2500 a second.
var perSecond = Players * ChangesEach / Stopwatch.GetElapsedTime(start).TotalSeconds;
Figures.Print($"saved changes a second for {Players} players at once", perSecond, "");
Figures.Print("99 of 100 take less than", busy.At(.99) / 1000, "ms");
await server.DisposeAsync();
await GrownPlayer.Run(design, folder.CreateSubdirectory("grown").FullName, raw, echo);
await GuildChat.Run(design, folder.CreateSubdirectory("chat").FullName, raw);
await Neighbours.Run(design, folder.CreateSubdirectory("neighbours").FullName);
await Leaderboards.Run(design, folder.CreateSubdirectory("leaderboards"));
await Crowd.Run(design, folder.CreateSubdirectory("crowd"));
folder.Delete(recursive: true);

// The value differs from round to round, so that each has something new to save.
static SetKeyValueRequest Change(int value) =>
    new() { KeyValue = { new KeyValueParam { Key = "n", Value = $"{value}" } } };
