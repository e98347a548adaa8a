/*
 * Times a chat message until fifty members have received its push and the sender has an answer.
 * Each member has an echo client beside it on the caller's raw server, so the message is held
 * against fifty echoes at once plus one insert. Each round first moves the clock and lets
 * everybody catch up untimed.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Bench;

/// <summary>A message on its way from the sender to every member of a large guild.</summary>
static class GuildChat
{
    const int Level = 9, Members = 50, Rounds = 300;

    public static async Task Run(DesignData design, string folder, RawServer raw)
    {
        var time = new SteppedTime();
        await using var server = await GameServer.Start(new()
        {
            Design = design.StartingAt(Level), DataFolder = folder, DeveloperMode = true, HasNeighbours = false,
            Time = time,
        });
        using var sender = await Client.Join(server.Address, "sender");
        await sender.Ask(new CreateGuildRequest { Name = "Crowd", Language = "en" });
        var slots = design.Guild.GuildMemberSlots;
        await sender.Ask(new AddGuildItemsCheatRequest
        {
            GuildItem = { new ItemParam { BalancingId = slots.Id, InventoryGroupId = slots.Group.Value, Amount = 40 } },
        });

        List<Client> games = [], echoes = [];
        for (var i = 0; i < Members; i++)
        {
            games.Add(await Client.Join(server.Address, $"member {i}"));
            // The id is 1 because the world is new and, without neighbours, nobody else has
            // founded a guild.
            await games[i].Ask(new JoinGuildRequest { GuildId = 1 });
            echoes.Add(await Client.Connect(raw.Address));
        }

        Times bare = new(), row = new(), message = new();
        for (var i = 0; i < Rounds; i++)
        {
            // Slowly enough not to count as a flood. Everybody's second has passed before the message comes.
            time.Now += TimeSpan.FromSeconds(2);
            // These requests also read past pushes that are still waiting in the sockets, so that
            // they don't pass for the next message.
            await Task.WhenAll(games.Append(sender).Select(game => game.Ask(new ServerTimeRequest())));
            await bare.Add(() => Task.WhenAll(echoes.Select(echo => echo.Ask(new ServerTimeRequest()))));
            await row.Add(raw.Save);
            // The argument of Append sends the message at once, while the Select starts to listen
            // only when WhenAll runs through it. No push is lost by that, as it waits in the
            // member's socket until it is read.
            await message.Add(() => Task.WhenAll(games.Select(game => game.Hear(CommandCode.ChatUpdate))
                .Append(sender.Ask(new SendChatMessageRequest { Message = "Has anybody got planks?" }, key: i))));
        }
        foreach (var client in games.Concat(echoes)) client.Dispose();

        Figures.Title($"A guild of {Members}");
        Figures.Print("a message, from its sender to the last member", message.Median, "µs");
        Figures.Print($"against {Members} bare echoes and a bare transaction",
            message.Median / (bare.Median + row.Median), "×", atMost: 3);
    }
}
