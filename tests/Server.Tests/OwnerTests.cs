/*
 * Checks that players, guilds and the world, which are all owners with notes and an inventory, are
 * saved, undone and reported alike. The tests work mostly inside the server through its own
 * services, where a thrown Refused takes back what the call changed. Restarts then show that the
 * disk agrees with memory.
 */
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Island;
using Kestrel.Tidewood.Server.Network;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class OwnerTests
{
    [Fact]
    public async Task Players_guilds_and_the_world_are_kept_and_undone_together()
    {
        await using var server = await TestServer.Start();
        await server.SignIn();
        // The first guild gets id 1, which All looks up later.
        await server.Inside(game => game.Get<GuildStore>().Create());

        await server.Inside(game => ChangeAll(game, "kept"));
        // The changes cover added lines, earned items, a new guild and a deleted one, so undoing
        // has to handle each kind.
        await Assert.ThrowsAsync<Refused>(() => server.Inside(game =>
        {
            ChangeAll(game, "undone");
            game.Get<GuildStore>().Create();
            game.Get<GuildStore>().Delete(1);
            throw new Refused(StatusCode.InvalidData);
        }));

        // Checked once in memory and once after loading, since an undo could succeed in one and
        // fail in the other.
        await server.Inside(Check);
        await server.Restart();
        await server.Inside(Check);

        static (Owner Owner, Notes Notes)[] All(GameServer game)
        {
            var player = game.Get<Players>()[1];
            var guild = game.Get<GuildStore>()[1];
            var world = game.Get<World>();
            return [(player, player.Get<Notes>()), (guild, guild.Get<Notes>()), (world, world.Get<Notes>())];
        }

        static void ChangeAll(GameServer game, string line)
        {
            foreach (var (owner, notes) in All(game))
            {
                notes.Lines.Add(line);
                owner.Inventory.Earn([new(Loaf, 1)]);
            }
        }

        static void Check(GameServer game)
        {
            // Guild 2 was created in the undone call. Guild 1 was deleted there, and All would not
            // find it if that had stayed.
            Assert.Null(game.Get<GuildStore>().Find(2));
            Assert.All(All(game), one => Assert.Equal(["kept"], one.Notes.Lines));
            // One loaf from the kept change; a second would come from the undone one.
            Assert.All(All(game), one => Assert.Equal(1, one.Owner.Inventory.GetAmount(Loaf)));
        }
    }

    [Fact]
    public async Task A_new_set_up_step_reaches_an_older_world_once()
    {
        await using var server = await TestServer.Start();
        await server.SignIn();
        // Added after the player and the world were made, so the steps can reach them only at a
        // restart.
        server.Probe.PlayerSetUp.Add(new("gift", player => player.Inventory.Adjust([new(Coins, 5)])));
        server.Probe.WorldSetUp.Add(new("note", world => world.Get<Notes>().Lines.Add("set up")));

        // The second start must find the steps marked as done, or the gift would grow to 10 coins
        // and the note appear twice.
        for (var start = 0; start < 2; start++)
        {
            await server.Restart();
            Assert.Equal(
                StartCoins + 5, await server.Inside(game => game.Get<Players>()[1].Inventory.GetAmount(Coins)));
            Assert.Equal(["set up"], await server.Inside(game => game.Get<World>().Get<Notes>().Lines));
        }
    }

    [Fact]
    public async Task A_simulated_person_plays_by_the_rules_and_a_refusal_undoes_only_itself()
    {
        await using var server = await TestServer.Start();
        await server.Inside(game =>
        {
            var person = game.Get<Players>().Create();
            var handlers = game.Get<Handlers>();
            var notes = person.Get<Notes>();
            notes.Lines.Add("before");
            // TryAct gives an answer when the request succeeds and null when it is refused. Baking
            // works here, and building the hut is refused.
            Assert.NotNull(handlers.TryAct(person, Bake(1)));
            Assert.Null(handlers.TryAct(person, Build(Hut, 1, 1)));
            notes.Lines.Add("after");
        });

        await server.Restart();
        await server.Inside(game =>
        {
            var person = game.Get<Players>()[1];
            // Both notes remain although a refusal came between them, so it took back neither
            // earlier nor later changes. The bread and the two spent bundles of wheat remain as
            // well.
            Assert.Equal(["before", "after"], person.Get<Notes>().Lines);
            Assert.Equal([Rent, Bread], person.Island.Buildings.Select(building => building.Production!.Recipe.Value));
            Assert.Equal(8, person.Inventory.GetAmount(Wheat));
        });
    }

    [Fact]
    public async Task An_answer_carries_the_items_of_the_owner_that_it_declares()
    {
        await using var server = await TestServer.Start();
        await using var client = await server.Join();
        var upgraded = new UpgradeGuildBuildingResponse();
        var created = new CreateGuildResponse();
        await server.Inside(game =>
        {
            var player = game.Get<Players>()[1];
            var guild = game.Get<GuildStore>().Create();
            // Fill is given only the player, so it has to find the guild through this id.
            player.Profile.GuildId = guild.Id;
            player.Inventory.Spend([new(Gems, 4)]);
            guild.Inventory.Earn([new(Loaf, 2)]);
            game.Get<AnswerItems>().Fill(upgraded, player);
            game.Get<AnswerItems>().Fill(created, player);
        });

        Assert.Equal([Item(Loaf, 2)], upgraded.Item);
        Assert.Equal([Item(Loaf, 2)], created.GuildItem);
        // Cost holds the 6 gems that are left, not the 4 spent, and leaves out items that didn't
        // change, such as coins.
        Assert.Equal([Item(Gems, 6)], created.Cost);
    }
}
