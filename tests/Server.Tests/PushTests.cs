/*
 * Checks on which of a player's two connections a push arrives, and from when on.
 */
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Tests;

public class PushTests
{
    [Fact]
    public async Task Pushes_reach_a_client_that_knows_its_state_on_their_own_connection_or_in_order_with_the_answers()
    {
        await using var server = await TestServer.Start();
        var token = await server.SignIn();
        await using var game = await TestClient.Connect(server.GameAddress, token);
        await using var notifications = await TestClient.Connect(server.NotificationAddress, token);
        // The notification connection takes the same token but answers no commands, so the login
        // has to go through the game connection.
        Assert.Equal(StatusCode.CommandFailed, await notifications.Refuse(new LoginRequest()));
        var player = (await game.Ask(new LoginRequest())).PlayerId;

        await Push(new QuestUpdateResponse());
        await game.Ask(new PlayerGameStateRequest());
        await Push(new InboxUpdateResponse());
        await Push(new UpdateGuildResponse());

        // The quest update was pushed before the client had asked for its state, so it must not
        // turn up here ahead of the inbox update.
        Assert.Equal(CommandCode.InboxUpdate, (CommandCode)(await game.Receive()).CommandId);
        Assert.Equal(CommandCode.UpdateGuild, (CommandCode)(await notifications.Receive()).CommandId);

        // Logging in again with this flag moves the guild update from the notification connection
        // to the game connection.
        await game.Ask(new LoginRequest { WantsPushesInOrder = true });
        await Push(new UpdateGuildResponse());
        Assert.Equal(CommandCode.UpdateGuild, (CommandCode)(await game.Receive()).CommandId);

        Task Push(IPush message) => server.Inside(game => game.Get<Players>()[player].Push(message));
    }
}
