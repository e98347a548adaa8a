/*
 * Checks which player a device's id leads to after ids, certificates, passwords or the whole
 * database have changed. Most steps go through PlayerOf, which signs a device in and then looks up
 * its player, so asking about an unknown id also creates a player. Tests compare these numbers
 * before and after a change that they make through the server, by SQL or on the files while it is
 * down. Each test has a server of its own, with a certificate made in the world's folder.
 */
using System.Text.Json;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Kestrel.Tidewood.Server.Network.Accounts;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Whatever is lost, moved or put back: players are who they were, and nobody else.</summary>
public sealed class WhoIsWhoTests : IAsyncLifetime
{
    const string Friend = "a friend's device";

    TestServer server = null!;

    /// <summary>
    /// Read from the running server each time, because the owner's id can be another one after a
    /// restart. A test that needs the earlier id has to copy it first.
    /// </summary>
    string Owner => server.Game.OwnersAddress.OwnersId;

    /// <summary>
    /// The certificate needs the folder, which exists before the server runs, and Run passes it on.
    /// Hence the preparation and not a later step.
    /// </summary>
    public async ValueTask InitializeAsync() => server = await TestServer.Start(prepare: server =>
        server.Certificate = ServerCertificate.OfWorld(server.Folder.FullName));

    public ValueTask DisposeAsync() => server.DisposeAsync();

    /// <summary>
    /// Once the owner's player is deleted, the friend's is the only one left. The owner's next
    /// visit must still make a new player and not take that one.
    /// </summary>
    [Fact]
    public async Task Owners_never_become_their_friends()
    {
        var friend = await PlayerOf(Friend);
        var owner = await PlayerOf(Owner);
        Assert.NotEqual(friend, owner);

        await server.Inside(game => game.Get<Players>().Delete(owner));
        var next = await PlayerOf(Owner);
        Assert.Distinct([friend, owner, next]);
        Assert.Equal(friend, await PlayerOf(Friend));
    }

    /// <summary>
    /// A device that names the owner's id as a former one of its own gets the owner's island. A
    /// friend who can name it too, but already has a player here, keeps that player.
    /// </summary>
    [Fact]
    public async Task Owners_may_come_by_the_address_for_friends_and_friends_who_have_the_world_stay_friends()
    {
        var (friend, owner) = (await PlayerOf(Friend), await PlayerOf(Owner));
        Assert.Equal(owner, await PlayerOf("the owner's device", [Owner]));
        Assert.Equal(friend, await PlayerOf(Friend, [Owner]));
        Assert.Equal(owner, await PlayerOf(Owner));
    }

    /// <summary>
    /// Everything but the database is deleted, so the server starts with a new id for its owner.
    /// That id must lead to the old island, and the former one to a new player.
    /// </summary>
    [Fact]
    public async Task Owners_are_known_by_the_world_alone()
    {
        var owner = await PlayerOf(Owner);
        var former = Owner;
        await server.Restart(() =>
        {
            foreach (var file in server.Folder.GetFiles().Where(file => file.Name != "world.db")) file.Delete();
        });
        Assert.Equal(owner, await PlayerOf(Owner));
        Assert.NotEqual(owner, await PlayerOf(former));
    }

    /// <summary>
    /// Only the database moves on, without the certificate. The server then starts either with a
    /// new certificate or with none, and its owner must get the one real player in both cases, even
    /// if a friend comes first.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Who_moves_only_an_earlier_versions_world_finds_the_lone_player_among_the_simulated(bool opens)
    {
        // A simulated person beside the real one, so that there is more than one player and the
        // lone real one has to be told apart.
        await server.Inside(game => game.Get<Players>().CreateBare().Profile.Neighbour = new(1));
        var player = await PlayerOf("the device that stayed behind");
        await KeepAsBefore("the device that stayed behind");
        await server.Restart(() =>
        {
            foreach (var file in server.Folder.GetFiles("certificate.pem*")) file.Delete();
            server.Certificate = opens ? ServerCertificate.OfWorld(server.Folder.FullName) : null;
        });
        var friend = await PlayerOf(Friend);
        Assert.Equal(player, await PlayerOf(Owner));

        // The counterpart: now the friend is the lone real player, with a login of the earlier
        // kind, but the owner has been recognised before and must not be taken for the friend.
        await KeepAsBefore(Friend);
        await server.Inside(game => game.Get<Players>().Delete(player));
        await server.Restart();
        Assert.NotEqual(friend, await PlayerOf(Owner));
    }

    /// <summary>
    /// Former ids are tried from the first in the list. The player of "the last id" wins, the
    /// unknown id is passed over, and the player of "the first id" is listed among the islands
    /// left. Afterwards both old ids lead to new players, and naming them again changes nothing for
    /// the device that has moved.
    /// </summary>
    [Fact]
    public async Task Ids_that_others_may_know_end_when_their_device_has_a_new_one()
    {
        var (last, first) = (await PlayerOf("the last id"), await PlayerOf("the first id"));
        string[] former = ["the last id", "never told here", "the new id", "the first id"];
        Assert.Equal(last, await PlayerOf("the new id", former));
        Assert.Contains($"\"playerId\":{first},", await Ask("/lookup/device/left", "the new id"));
        Assert.Distinct([last, first, await PlayerOf("the last id"), await PlayerOf("the first id")]);
        Assert.Equal(last, await PlayerOf("the new id", former));

        // The former id has already gone to another device. A copy that names it and asks first is
        // refused with 401 instead of getting a new island. Ask can't be used for this, since it
        // demands a 200.
        using var copy = new Web(server);
        string[] same = [TestClient.DeviceId("another former id")];
        await PlayerOf("another former id");
        await PlayerOf("another new id", ["another former id"]);
        var late = new { id = TestClient.DeviceId("a copy's new id"), former = same, asksFirst = true };
        Assert.StartsWith("401", await copy.Post("/authenticate/device", late));
    }

    /// <summary>
    /// Of 200 islands left, the list shows 100. The move to a new id must neither fail on that many
    /// nor change the island the player is on, and the new device's list has 99.
    /// </summary>
    [Fact]
    public async Task Who_has_left_more_islands_than_anybody_takes_the_latest_along_and_stays_where_they_are()
    {
        const string Former = "a stranger's device", New = "the stranger's new id";
        var island = await PlayerOf(Former);
        await server.Inside(game =>
        {
            // The ways are stored under the hash of the device's id, so the test writes them for
            // exactly the login that PlayerOf has just made.
            var device = game.Get<Devices>().HashOf(TestClient.DeviceId(Former));
            for (var left = 0; left < 200; left++)
                game.Get<WhoIsWho>().ShowWay(device, game.Get<Players>().CreateBare().Id);
        });

        Assert.Equal(100, await CountLeft(Former));
        Assert.Equal(island, await PlayerOf(New, [Former]));
        Assert.Equal(99, await CountLeft(New));

        async Task<int> CountLeft(string id) =>
            JsonDocument.Parse(await Ask("/lookup/device/left", id)).RootElement.GetArrayLength();
    }

    /// <summary>
    /// The owner's device is linked to a friend's island and back again, and then somebody who
    /// knows the password changes it from elsewhere. None of this may move the owner's device.
    /// </summary>
    [Fact]
    public async Task Owners_stay_on_their_island_whoever_changes_its_password()
    {
        const string Address = "ada@example.org", Password = "a long secret";
        var owner = await PlayerOf(Owner);
        (await Web.Register(server, Owner, Address, Password)).Dispose();
        (await Web.Register(server, Friend, "bob@example.org", Password)).Dispose();
        using var guest = new Web(server);
        // The order matters: the last link must be the one to the owner's own address, or the
        // device would rightly end on the friend's island.
        foreach (var id in (string[])["bob@example.org", Address]) // On a visit, and back.
            using (var visitor = await guest.SignIn("/authenticate/email", new { id, password = Password }))
                Assert.Equal("200 ", await visitor.Post("/link/device", new { id = Owner }));
        using (var thief = await guest.SignIn("/authenticate/email", new { id = Address, password = Password }))
        {
            var change = new { id = Address, password = "all mine now", currentPassword = Password };
            Assert.Equal("200 ", await thief.Post("/link/email", change));
        }

        Assert.Equal(owner, await PlayerOf(Owner));
    }

    /// <summary>
    /// A proof is made from a hash of the id and the server's fingerprint. The hash that the
    /// database keeps now must not do for one, so reading the database doesn't make anybody that
    /// player.
    /// </summary>
    [Fact]
    public async Task A_device_can_show_that_it_knows_an_id_without_telling()
    {
        var player = await PlayerOf("known to others, too");
        var kept = await server.Inside(game => game.Get<Database>().Read(
            $"SELECT device FROM login WHERE player = {player}", row => row.GetFieldValue<byte[]>(0)).Single());
        Assert.NotEqual(player, await PlayerOf("a reader's", proof: ProofOf(kept)));

        // The earlier hash does serve for a proof, but only with this server's fingerprint. The
        // wrong proof is tried first, because the right one moves the player to the new id and
        // leaves the old id without them.
        var hash = await KeepAsBefore("known to others, too");
        var (proof, stolen) = (ProofOf(hash), DeviceProof.Of(hash, "another's"));
        Assert.NotEqual(player, await PlayerOf("a thief's", proof: stolen));
        Assert.Equal(player, await PlayerOf("the new id", proof: proof));
        Assert.NotEqual(player, await PlayerOf("known to others, too"));
    }

    [Fact]
    public async Task Who_has_to_wait_to_be_recognised_gets_no_other_island_meanwhile()
    {
        // The server takes the forwarded address into account only as one behind a proxy, and
        // reads that switch when it starts. All requests below then count for one address.
        server.IsBehindProxy = true;
        await server.Restart();
        var player = await PlayerOf("an id of before");
        var proof = ProofOf(await KeepAsBefore("an id of before"));
        using var home = new Web(server, headers: ("X-Forwarded-For", "203.0.113.7"));
        Assert.StartsWith("200", await SignIn("a neighbour's"));
        server.Time.Advance(TimeSpan.FromMinutes(1));
        for (var guess = 0; guess < 100; guess++)
            await SignIn($"{guess}", "a guess");

        // It is now 15.5 minutes since the first newcomer but 14.5 since the hundred wrong proofs.
        // So a newcomer is let in while a proof has to wait, and the answer is 429 rather than a
        // new island. One more minute brings the proofs to 15.5 as well, and the player is found.
        server.Time.Advance(TimeSpan.FromMinutes(14.5)); // Newcomers may come again.
        Assert.StartsWith("200", await SignIn("another neighbour's"));
        Assert.StartsWith("429", await SignIn("the new id", proof));
        server.Time.Advance(TimeSpan.FromMinutes(1));
        Assert.StartsWith("200", await SignIn("the new id", proof));
        Assert.Equal(player, await PlayerOf("the new id"));

        Task<string> SignIn(string id, string formerProof = "") =>
            home.Post("/authenticate/device", new { id = TestClient.DeviceId(id), formerProof });
    }

    /// <summary>
    /// Player numbers start again from the copy, so somebody new gets the number of a friend who
    /// came after it. That friend's tokens carry the same number and must be refused, while those
    /// of a friend who is in the copy still work.
    /// </summary>
    [Fact]
    public async Task Whoever_came_after_the_copy_that_a_host_puts_back_is_nobody_else_now()
    {
        await PlayerOf(Friend);
        var world = Path.Combine(server.Folder.FullName, "world.db");
        byte[] copy = [];
        // Copied while the server is down, when the file is complete and nobody writes to it.
        await server.Restart(() => copy = File.ReadAllBytes(world));
        var login = new { id = "ada@example.org", password = "a long secret" };
        (await Web.Register(server, "a late friend's", login.id, login.password)).Dispose();
        var number = await PlayerOf("a late friend's");
        await server.Restart(() =>
        {
            // Clears the marks and forgets the migration, so the next start runs it again over
            // logins that have none. The tokens below are thus for a login marked by the
            // migration.
            using var earlier = Sqlite.Open(world); // As an earlier version leaves it.
            earlier.Execute("""
                UPDATE player SET login_mark = NULL;
                DELETE FROM migration WHERE name = '2026-12-29-marked-logins.sql';
                """);
        });
        string[] tokens = [await server.SignIn("a late friend's"), await TokenFor(login)];
        var known = await server.SignIn(Friend);
        await server.Restart(() => File.WriteAllBytes(world, copy));

        // Shows that the number has really been given again. Without that, the refusals below
        // would prove nothing.
        Assert.Equal(number, await PlayerOf("somebody else's"));
        foreach (var token in tokens)
        {
            using var late = new Web(server, token);
            Assert.StartsWith("403", await late.Get("/link/status"));
        }
        using var friend = new Web(server, known);
        Assert.StartsWith("200", await friend.Get("/link/status"));
    }

    /// <summary>Earlier versions kept another hash of a device's id.</summary>
    async Task<byte[]> KeepAsBefore(string id)
    {
        // Signs in first so that there is a login to change. The update covers all logins of the
        // player, so use it for one with a single device. The hash is returned for making a proof.
        var (player, hash) = (await PlayerOf(id), DeviceProof.Hash(TestClient.DeviceId(id)));
        await server.Inside(game =>
            game.Get<Database>().Change($"UPDATE login SET device = {hash} WHERE player = {player}"));
        return hash;
    }

    /// <summary>
    /// Does by SQL what a host would do: signs the lost device out and gives its island to the new
    /// device. OR REPLACE removes a row that stands in the way of a unique key instead of failing.
    /// </summary>
    [Fact]
    public async Task Whom_a_host_gives_back_their_island_is_there_at_once_and_alone()
    {
        var island = await PlayerOf("a lost device");
        var newcomer = await PlayerOf("a new device");
        string[] tokens = [await server.SignIn("a lost device"), await server.SignIn("a new device")];
        await server.Inside(game =>
        {
            game.Get<Database>().Change($"UPDATE login SET state = 'signed out' WHERE player = {island}");
            game.Get<Database>().Change($"UPDATE OR REPLACE login SET player = {island} WHERE player = {newcomer}");
        });

        // Both tokens date from before the change, one for a login signed out and one for a player
        // the device no longer has, so neither may go on.
        foreach (var token in tokens)
        {
            using var web = new Web(server, token);
            Assert.StartsWith("403", await web.Get("/link/status"));
        }
        Assert.Equal(island, await PlayerOf("a new device"));
        Assert.NotEqual(island, await PlayerOf("a lost device"));
    }

    /// <summary>
    /// Foreign keys are switched off for this connection, or SQLite could refuse a login for player
    /// 77, who doesn't exist. The test passes if the friend can join at all.
    /// </summary>
    [Fact]
    public async Task Whom_a_host_gives_an_island_that_is_not_there_begins_anew()
    {
        await PlayerOf(Friend);
        await server.Restart(() =>
        {
            using var world = Sqlite.Open(Path.Combine(server.Folder.FullName, "world.db"));
            world.Execute("PRAGMA foreign_keys = OFF; UPDATE login SET player = 77");
        });
        await using var friend = await server.Join(Friend);
    }

    /// <summary>
    /// The proxy's address is the name that the host has told. Asked under that name, the server
    /// gives a proof that yields its fingerprint; under another, one that yields an empty text.
    /// </summary>
    [Theory]
    [InlineData("play.example", true)]
    [InlineData("somebody-in-between.example", false)]
    public async Task A_server_proves_who_it_is_only_at_the_name_that_its_host_has_told(string name, bool isProven)
    {
        server.Proxy = new(new("https://play.example"));
        await server.Restart();
        using var web = new Web(server, headers: ("X-Forwarded-Host", name));
        var answer = await web.Get($"/public/identity/{name}/a-challenge");
        var proof = JsonSerializer.Deserialize<ServerProof>(answer[4..], JsonSerializerOptions.Web)!;
        Assert.Equal(isProven ? server.Certificate!.Fingerprint : "", proof.FingerprintAt(name, "a-challenge"));
    }

    async Task<string> TokenFor(object login)
    {
        using var web = new Web(server);
        var answer = await web.Post("/authenticate/email", login);
        return JsonDocument.Parse(answer[4..]).RootElement.GetProperty("jwt").GetString()!;
    }

    /// <summary>
    /// Uses the certificate of the moment, so a proof made before the certificate is replaced
    /// doesn't fit afterwards.
    /// </summary>
    string ProofOf(byte[] hash) => DeviceProof.Of(hash, server.Certificate!.Fingerprint);

    /// <summary>
    /// The lookup gets neither former ids nor a proof, so it shows where the id leads by itself
    /// once the sign-in is done. A call can create or move a player, so the order of calls in a
    /// test is part of the test.
    /// </summary>
    async Task<long> PlayerOf(string id, string[]? former = null, string proof = "")
    {
        await Ask("/authenticate/device", id, former, proof);
        var found = JsonDocument.Parse(await Ask("/lookup/device", id));
        return found.RootElement.GetProperty("player").GetProperty("playerId").GetInt64();
    }

    /// <summary>
    /// Fails on anything but a 200, so tests that expect a refusal post through a Web themselves.
    /// Former ids are turned into device ids like the current one, or they would match no login.
    /// </summary>
    async Task<string> Ask(string path, string id, string[]? former = null, string formerProof = "")
    {
        using var web = new Web(server);
        var answer = await web.Post(path, new
        {
            id = TestClient.DeviceId(id), former = former?.Select(TestClient.DeviceId) ?? [], formerProof,
        });
        Assert.StartsWith("200", answer);
        return answer[4..];
    }
}
