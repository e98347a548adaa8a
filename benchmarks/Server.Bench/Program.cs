using System.Diagnostics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server;
using Kestrel.Tidewood.Server.Bench;

// ./bench Server
const int Rounds = 2000, Players = 200, ChangesEach = 50;

var folder = Directory.CreateTempSubdirectory("tidewood");
var design = DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content"));

var start = Stopwatch.GetTimestamp();
await using var server = await GameServer.Start(new() { Design = design, DataFolder = folder.FullName });
Console.WriteLine($"server started in {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");

using var player = await Client.Join(server.Address, "first");
await using var raw = await RawServer.Start(folder.FullName);
using var echo = await Client.Connect(raw.Address);

// In turns, so that a busy machine troubles all alike.
var (bare, query) = (new Times("bare echo"), new Times("query"));
var (row, change) = (new Times("bare transaction"), new Times("saved change"));
for (var i = 0; i < Rounds; i++)
{
    await bare.Add(() => echo.Ask(new ServerTimeRequest()));
    await query.Add(() => player.Ask(new ServerTimeRequest()));
    await row.Add(raw.Save);
    await change.Add(() => player.Ask(Change(i), key: i));
}
foreach (var times in (Times[])[bare, query, row, change])
    Console.WriteLine(times);
Console.WriteLine($"query = {query.Median / bare.Median:0.00} × echo");
Console.WriteLine($"saved change = {change.Median / (bare.Median + row.Median):0.00} × (echo + transaction)");

var crowd = await Task.WhenAll(Enumerable.Range(0, Players).Select(i => Client.Join(server.Address, $"player {i}")));
var busy = new Times($"{Players} players' changes");
start = Stopwatch.GetTimestamp();
await Task.WhenAll(crowd.Select(async client =>
{
    for (var i = 0; i < ChangesEach; i++)
        await busy.Add(() => client.Ask(Change(i), key: i));
}));
Console.WriteLine($"{busy}, {Players * ChangesEach / Stopwatch.GetElapsedTime(start).TotalSeconds:0} a second");
folder.Delete(recursive: true);

static SetKeyValueRequest Change(int value) =>
    new() { KeyValue = { new KeyValueParam { Key = "n", Value = $"{value}" } } };
