using System.Diagnostics;
using System.Text.RegularExpressions;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using static Kestrel.Tidewood.Protocol.GuildRoleType;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Does what the README tells hosts to type, as it stands there.</summary>
public partial class HostTests
{
    static readonly string Readme = File.ReadAllText(Path.Combine(Sources.Root, "README.md"));

    /// <summary>The README's examples.</summary>
    const int Island = 7, Newcomer = 12;

    const int Friend = 3, Deputy = 9;

    /// <summary>
    /// In the order of the README: close an island, delete it, list players, give an island back, sign out everybody.
    /// </summary>
    static readonly Command[] Commands = [.. ReadCommands()];

    [Fact]
    public async Task Each_command_of_the_readme_does_what_it_says()
    {
        await using var server = await TestServer.Start(ProjectGuild.Design, server => server.HasNeighbours = true);
        for (var player = 1; player <= Newcomer; player++)
            await server.Join($"{player}");
        var login = new { id = "ada@example.org", password = "a long secret" };
        (await Web.Register(server, $"{Island}", login.id, login.password)).Dispose();
        await LiveInGuild(server);

        var people = await Type(server, Commands[2]);
        Assert.Equal(
            Enumerable.Range(1, Newcomer).Select(player => $"{player}|Islander {player}").Order(), people.Order());

        await Type(server, Commands[3]);
        Assert.Equal(Island, (await (await server.Join($"{Newcomer}")).Ask(new LoginRequest())).PlayerId);
        using (var web = new Web(server))
            Assert.StartsWith("403", await web.Post("/authenticate/email", login));

        await Type(server, Commands[0]);
        await using (var banned = await TestClient.Connect(server.GameAddress, await server.SignIn($"{Newcomer}")))
            Assert.Equal(StatusCode.DisconnectBanned, await banned.Refuse(new LoginRequest()));
        await Type(server, Commands[0] with { Statements = Commands[0].Statements.Replace("'true'", "'false'") });
        await (await server.Join($"{Newcomer}")).Ask(new LoginRequest());

        await Type(server, Commands[1]);
        var friend = await server.Join($"{Friend}");
        var visit = new OtherPlayerGameStateRequest { PlayerId = Island };
        Assert.Equal(StatusCode.InvalidPlayerId, await friend.Refuse(visit));
        var members = (await friend.Ask(new GuildInfoRequest())).GuildMember;
        Assert.Equal(Deputy, members.Single(member => member.Role == Leader).PlayerId);
        var log = (await friend.Ask(new GuildLogInfoRequest())).Logs;
        Assert.All(log, entry => Assert.Equal(server.Now, entry.Time));
    }

    [Fact]
    public async Task A_stolen_copy_of_the_world_opens_nothing_once_the_host_has_signed_out_everybody()
    {
        await using var server = await TestServer.Start(prepare: server =>
            server.Certificate = ServerCertificate.OfWorld(server.Folder.FullName));
        const string ThiefsDevice = "the thief's own device";
        string OwnersId() => server.Game.OwnersAddress.OwnersId;
        var owner = await PlayerOf(OwnersId());
        var login = new { id = "ada@example.org", password = "a long secret" };
        (await Web.Register(server, "a friend's", login.id, login.password)).Dispose();
        var (stolenId, stolenCertificate) = (OwnersId(), server.Certificate!.Fingerprint);
        string[] forged = [await server.SignIn(OwnersId()), await server.SignIn("a friend's")];
        using (var thief = new Web(server))
            await thief.Post("/authenticate/device", new { id = ThiefsDevice, former = new[] { stolenId } });
        Assert.Equal(owner, await PlayerOf(ThiefsDevice));

        await server.Restart(() =>
        {
            using var shell = Process.Start(new ProcessStartInfo("sh", ["-ec", RemovalOfKeys().Match(Readme).Value])
            {
                WorkingDirectory = server.Folder.FullName,
            })!;
            shell.WaitForExit();
            server.Certificate = ServerCertificate.OfWorld(server.Folder.FullName);
        });
        await Type(server, Commands[4]);

        Assert.NotEqual(stolenCertificate, server.Certificate.Fingerprint);
        foreach (var token in forged)
            using (var thief = new Web(server, token))
                Assert.StartsWith("403", await thief.Get("/link/status"));
        Assert.NotEqual(owner, await PlayerOf(stolenId));
        Assert.NotEqual(owner, await PlayerOf(ThiefsDevice));
        Assert.Equal(owner, await PlayerOf(OwnersId()));
        using var friend = new Web(server);
        Assert.StartsWith("200", await friend.Post("/authenticate/email", login));

        async Task<long> PlayerOf(string device) =>
            (await (await server.Join(device)).Ask(new LoginRequest())).PlayerId;
    }

    /// <summary>The deputy's probation is over, and a friend of the leader never had one.</summary>
    static async Task LiveInGuild(TestServer server)
    {
        await server.FoundGuild(Island, Friend, Deputy);
        await server.SetRole(Deputy, GuildRoleType.Deputy);
        await server.Inside(game =>
            game.Get<GuildStore>().Of(game.Get<Players>()[Deputy])!.Members.Find(Deputy)!.ProbationEnd = server.Now);
        var leader = await server.Join($"{Island}");
        await leader.Succeed(ChatDesign.Say("Hello!"));
        for (var minute = 0; minute < 5; minute++)
        {
            server.Time.Advance(TimeSpan.FromMinutes(1));
            await leader.Ask(new ServerTimeRequest());
        }
    }

    /// <summary>Returns what the commands show, with the server running again.</summary>
    static async Task<List<string>> Type(TestServer server, params Command[] commands)
    {
        var rows = new List<string>();
        await server.Restart(() =>
        {
            foreach (var (file, statements) in commands)
            {
                using var world = Sqlite.Open(Path.Combine(server.Folder.FullName, file));
                world.Execute("PRAGMA foreign_keys = OFF"); // As in the program.
                using var command = world.CreateCommand();
                command.CommandText = statements;
                using var reader = command.ExecuteReader();
                while (reader.Read())
                    rows.Add(string.Join('|', Enumerable.Range(0, reader.FieldCount).Select(reader.GetValue)));
            }
        });
        return rows;
    }

    /// <summary>A shell takes them apart, but the program needn't be installed.</summary>
    static IEnumerable<Command> ReadCommands()
    {
        var blocks = CodeBlock().Matches(Readme);
        var script = $$"""sqlite3() { printf '%s\0' "$@"; }{{'\n'}}{{string.Concat(blocks)}}""";
        using var shell = Process.Start(new ProcessStartInfo("sh", ["-ec", script]) { RedirectStandardOutput = true })!;
        var words = shell.StandardOutput.ReadToEnd().TrimEnd('\0').Split('\0');
        return words.Chunk(2).Select(pair => new Command(pair[0], pair[1]));
    }

    [GeneratedRegex(@"^    sqlite3 .*\n(    .*\n)*", RegexOptions.Multiline)]
    private static partial Regex CodeBlock();

    [GeneratedRegex("^    rm .*key.*", RegexOptions.Multiline)]
    private static partial Regex RemovalOfKeys();

    sealed record Command(string File, string Statements);
}
