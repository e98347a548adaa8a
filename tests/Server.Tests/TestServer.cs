using System.Net.Http.Json;
using System.Text.Json;
using Kestrel.Tidewood.Design;
using Microsoft.Extensions.Time.Testing;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>The real server on loopback, with a clock that tests move.</summary>
sealed class TestServer : IAsyncDisposable
{
    readonly HttpClient http = new();
    GameServer running = null!;

    public FakeTimeProvider Time { get; } = new(new(2030, 6, 1, 12, 0, 0, TimeSpan.Zero));
    public DirectoryInfo Folder { get; } = Directory.CreateTempSubdirectory("tidewood");

    /// <summary>What the server complained about. Nothing, unless a test provokes it.</summary>
    public List<string> Complaints { get; } = [];

    public Uri Address => running.Address;

    public static async Task<TestServer> Start()
    {
        var server = new TestServer();
        await server.Run();
        return server;
    }

    public async Task Restart()
    {
        await running.DisposeAsync();
        await Run();
    }

    public async Task<string> SignIn(string device)
    {
        var answer = await http.PostAsJsonAsync(new Uri(Address, "/authenticate/device"), new { id = device, password = "" });
        return (await answer.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<JsonElement>()).GetProperty("jwt").GetString()!;
    }

    /// <summary>Comes in as a client does: token, socket, login, state.</summary>
    public async Task<TestClient> Join(string device = "device")
    {
        var client = await TestClient.Connect(Address, await SignIn(device));
        await client.Ask(new LoginRequest());
        await client.Ask(new PlayerGameStateRequest());
        return client;
    }

    public async ValueTask DisposeAsync()
    {
        http.Dispose();
        await running.DisposeAsync();
        Folder.Delete(recursive: true);
        Assert.Empty(Complaints);
    }

    async Task Run() => running = await GameServer.Start(new()
    {
        Design = TestDesign.Data,
        DataFolder = Folder.FullName,
        DeveloperMode = true,
        Time = Time,
        Seed = 1,
        Log = Complaints.Add,
    });
}
