using System.Net.WebSockets;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Neighbours;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>What a client of somebody's own making might try.</summary>
public sealed class AbuseTests
{
    const int Bed = 200, Quarry = 201, Cake = 3, SlowBread = 4, Third = 3;
    const string Address = "ada@example.org", Password = "a long secret", Forbidden = "403 ";
    static readonly InventoryItemData Tart = new(1, 12), CrateSkin = new(5, Crate.Id);

    static readonly DesignData Design = With(new()
    {
        Resources = [new() { Id = new(Tart.Id), ResourceExchangeRate = [new(Gems, 1)] }],
        Skins = [new() { Id = new(CrateSkin.Id) }],
        NeighbourLines =
            [new() { Language = "de", Occasion = ChatOccasion.Nameless, Lines = ["Insulaner {0}"] }],
        BuildingGroups = [new() { Id = new(Bed) }, new() { Id = new(Quarry) }],
        Buildings = [Small(Bed, happiness: 1), Small(Quarry, happiness: -1)],
        Recipes =
        [
            new()
            {
                Id = new(Cake), BuildingGroupId = new(2), Reward = [new(Tart, 1)],
                Requirements = new() { MinPlayerLevel = 2 },
            },
            new() { Id = new(SlowBread), BuildingGroupId = new(2), ProductionTime = 60, CanSkipProduction = false },
        ],
        PlayerLevels =
        [
            new() { Id = new(2), Level = 2, Requirements = new() { CurrentResourceState = [new(Experience, 10)] } },
        ],
    }, Game.Constants with { RegExPlayerNameFull = @"^[\p{L}\p{N} ]+$" });

    static readonly Dictionary<string, Abuse> Abuses = new()
    {
        ["a free skip with the level-up left out"] =
            new(StatusCode.PlayerLevelTooHigh, FreeSkip(FirstBakery), Bake(1), Add(Experience, 10)),
        ["more free skips than lessons need"] = new(
            StatusCode.PlayerActionCounterLimitReached, FreeSkip(FirstBakery),
            Bake(1), FreeSkip(FirstBakery), FreeSkip(FirstBakery), Collect(FirstBakery),
            Bake(1), FreeSkip(FirstBakery), Collect(FirstBakery), Bake(1)),
        ["a free skip of rent"] = new(StatusCode.RecipeNotUsable, FreeSkip(FirstHut)),
        ["a free skip of what can't be skipped"] = new(
            StatusCode.RecipeNotUsable, FreeSkip(FirstBakery),
            new StartProductionRequest { BuildingId = FirstBakery, RecipeId = SlowBread, StackSize = 1 }),
        ["more and more key-values"] = new(
            StatusCode.KeyValueTooLong,
            new SetKeyValueRequest { KeyValue = { new KeyValueParam { Key = "more", Value = new('x', 4000) } } },
            LongTexts()),
        ["one key thousands of times"] = new(
            StatusCode.KeyValueTooLong,
            new SetKeyValueRequest { KeyValue = { Enumerable.Repeat(new KeyValueParam(), 5000) } }),
        ["opening a skin that has a crate's id"] = new(
            StatusCode.InvalidContainerId,
            new DrawFromRandomResourceContainerRequest { ContainerItem = Item(CrateSkin, 1) }, Add(CrateSkin, 1)),
        ["the name of a player to come"] = new(StatusCode.NameInUse, Rename("islander 6")),
        ["what passes for the name of a player to come"] = new(StatusCode.NameInUse, Rename("IsIander 60")),
        ["what other languages call a player to come"] = new(StatusCode.NameInUse, Rename("Insulaner 6")),
        ["a neighbour's name in other case"] = new(StatusCode.NameInUse, Rename("äRGER")),
        ["a neighbour's name in wide letters"] = new(StatusCode.NameInUse, Rename("Äｒｇｅｒ")),
        ["a reserved name in wide letters"] = new(StatusCode.NameBlocked, Rename("Ａｄｍｉｎ")),
        ["a reserved name with Cyrillic letters"] = new(StatusCode.NameBlocked, Rename("\u0410dm\u0456n")),
        ["a neighbour's name with a Cyrillic letter"] = new(StatusCode.NameInUse, Rename("Ärg\u0435r")),
        ["the game's own name"] = new(StatusCode.NameBlocked, Rename("Server 7")),
        ["a name that insults"] = new(StatusCode.NameBlocked, Rename("Holy Shit")),
        ["a blank name"] = new(StatusCode.InvalidTextCharacters, Rename("\u3164\u3164\u3164")),
        ["storing a house whose people work"] =
            new(StatusCode.NotEnoughResources, new StoreBuildingRequest { BuildingId = FirstHut }),
        ["adding until it overflows"] = new(StatusCode.InvalidInventoryItemAmount, Add(Coins, long.MaxValue)),
        ["taking more than there is"] = new(StatusCode.NotEnoughResources, Add(Coins, -StartCoins - 1)),
        ["adding what doesn't exist"] = new(StatusCode.InvalidItemId, Add(new(99, 99), 1)),
        ["an end time that overflows"] =
            new(StatusCode.InvalidTimeAmount, new SkipBuildingTimesCheatRequest { RemainingTime = int.MaxValue }),
        ["buying goods of a later level"] = new(
            StatusCode.PlayerLevelTooLow,
            new BuyResourcesRequest { RequestedBuyItem = { Item(Tart, 1) }, ExpectedCostItem = Item(Gems, 1) }),
    };

    public static TheoryData<string> Names => [.. Abuses.Keys];

    [Theory, MemberData(nameof(Names))]
    public async Task Is_refused_and_changes_nothing(string name)
    {
        var (status, request, before) = Abuses[name];
        await using var server = await TestServer.Start(Design);
        await (await server.Join("neighbour")).Ask(Rename("Ärger"));
        var client = await server.Join();
        foreach (var step in before)
            await client.Succeed(step);
        var untouched = await server.ReadWorld();

        Assert.Equal(status, await client.Refuse(request));
        Assert.Equal(untouched, await server.ReadWorld());
    }

    [Fact]
    public async Task A_banned_player_stays_out_with_the_key_of_an_earlier_login()
    {
        await using var server = await TestServer.Start();
        var token = await server.SignIn();
        await using (var first = await TestClient.Connect(server.GameAddress, token))
            await first.Ask(new LoginRequest(), key: 1);
        using var web = new Web(server, token);
        await web.Post("/developer/ban", "");

        await using var again = await TestClient.Connect(server.GameAddress, token);
        Assert.Equal(StatusCode.DisconnectBanned, (StatusCode)(await again.Try(new LoginRequest(), key: 1)).StatusCode);
        Assert.Equal(StatusCode.DisconnectOutOfSync, await again.Refuse(new PlayerGameStateRequest()));
    }

    [Fact]
    public async Task A_banned_player_who_ignores_the_closing_is_not_heard()
    {
        await using var server = await TestServer.Start();
        var client = await server.Join();
        using var web = new Web(server, await server.SignIn());
        await web.Post("/developer/ban", "");
        var untouched = await server.ReadWorld();

        await client.Send(Bake(1));
        await client.Socket.CloseOutputAsync(WebSocketCloseStatus.Empty, null, TestContext.Current.CancellationToken);
        while (await server.Inside(game => game.Get<IClients>().Players.Any()))
            await Task.Yield();

        Assert.Equal(untouched, await server.ReadWorld());
    }

    [Fact]
    public async Task No_stored_state_grows_without_limit()
    {
        await using var server = await TestServer.Start();
        var player = (await (await server.Join()).Ask(new LoginRequest())).PlayerId;
        var untouched = await server.ReadWorld();

        await Assert.ThrowsAsync<Refused>(() =>
            server.Inside(game => game.Get<Players>()[player].Get<Notes>().Lines.Add(new('x', 100_000))));
        Assert.Equal(untouched, await server.ReadWorld());
    }

    [Fact]
    public async Task Checks_and_guesses_lock_out_nobody_but_their_sender()
    {
        await using var server = await TestServer.Start();
        using var ada = await Linked(server);
        using var eve = new Web(server, await server.SignIn("eve"));
        using var anonymous = new Web(server);
        for (var tries = 0; tries < 51; tries++)
        {
            await eve.Post("/link/status/email", new { email = $"{tries}@example.org" });
            await eve.Post("/authenticate/email", new { id = Address, password = "guess" });
            await anonymous.Post("/authenticate/email", new { id = Address, password = "guess" });
        }

        using var newComputer = new Web(server, await server.SignIn("ada's new computer"));
        var credentials = new { id = Address, password = Password };
        Assert.Equal("429 ", await eve.Post("/authenticate/email", credentials));
        Assert.StartsWith("200", await newComputer.Post("/authenticate/email", credentials));
        Assert.StartsWith("200", await newComputer.Post("/link/status/email", new { email = Address }));
    }

    [Fact]
    public async Task A_token_neither_replaces_a_password_nor_outlives_it()
    {
        await using var server = await TestServer.Start();
        using var stolen = await Linked(server);
        var untouched = await server.ReadWorld();
        var takeover = new { id = "eve@example.org", password = "all mine now" };
        Assert.Equal(Forbidden, await stolen.Post("/link/email", takeover));
        var thief = new { id = TestClient.DeviceId("eve") };
        Assert.Equal(Forbidden, await stolen.Post("/link/device", thief));
        Assert.StartsWith("400", await stolen.Post("/authenticate/device", new { id = "1" }));
        Assert.Equal(untouched, await server.ReadWorld());

        using var ada = new Web(server, await server.SignIn("ada"));
        var change = new { id = Address, password = "another secret", currentPassword = Password };
        Assert.Equal("200 ", await ada.Post("/link/email", change));
        Assert.Equal(Forbidden, await stolen.Get("/link/status"));
        using var afterwards = await ada.SignIn("/authenticate/email", change);
        Assert.StartsWith("200", await afterwards.Get("/link/status"));
        server.Time.Advance(TimeSpan.FromHours(1));
        Assert.Equal(Forbidden, await afterwards.Post("/link/device", thief));
    }

    [Fact]
    public async Task Happiness_may_fall_below_zero_and_building_anew_earns_nothing()
    {
        await using var server = await TestServer.Start(Design);
        var client = await server.Join();
        for (var bed = Third; bed < Third + 2; bed++)
        {
            await client.Ask(Build(Bed, 5, 5));
            await client.Ask(new DestructBuildingRequest { BuildingId = bed });
        }
        await client.Ask(Build(Quarry, 5, 5));
        await client.Ask(new StoreBuildingRequest { BuildingId = Third + 2 });
        await client.Ask(new PlaceBuildingRequest
        {
            BalancingId = Quarry, BuildingGroundId = Home, Grid = At(5, 5), TakeFromLimitedStorage = true,
        });

        var items = (await client.Ask(new InventoryInfoRequest())).Item;
        Assert.Contains(Item(Joy, -1), items);
        Assert.Contains(Item(Experience, 4), items);
    }

    static Task<Web> Linked(TestServer server) => Web.Register(server, "ada", Address, Password);

    static CollectProductsRequest Collect(int building) => new() { BuildingId = building };

    static FreeSkipBuildingTimeRequest FreeSkip(int building) => new() { BuildingId = building };

    static ChangePlayerNameRequest Rename(string name) => new() { PlayerName = name };

    static BuildingType Small(int id, int happiness) => new()
    {
        Id = new(id), BuildingGroupId = new(id), XExtend = 1, YExtend = 1,
        ConstructionStates = new() { Rewards = [new(Experience, 1)] },
        FinishStates = new()
        {
            Rewards = [new(Experience, 1)],
            Effects = new() { EffectResources = [new(Joy, happiness)] },
        },
    };

    sealed record Abuse(StatusCode Status, IMessage Request, params IMessage[] Before);
}
