/*
 * Lets two listeners compete for one pipe name and checks that a link goes to the events of the
 * first.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Tests.Ui;

namespace Kestrel.Tidewood.Engine.Tests.Platform;

public sealed class LinkPipeTests
{
    [Fact]
    public void A_link_reaches_the_first_game_although_a_second_one_has_started()
    {
        using var game = new TestGame();
        var loop = game.Host.Loop;
        var events = game.Host.Stage.Events;
        // A name of its own keeps other runs on the same machine out.
        var pipe = new LinkPipe($"folder {Guid.NewGuid()}");
        var links = new List<string>();
        events.AddListener<DeepLinkActivatedEvent>(activated => links.Add(activated.Link));
        Guard.InBackground(() => pipe.ListenAsync(loop, events));

        // The name is taken, so the second listener must finish at once.
        Assert.True(pipe.ListenAsync(loop, new EventsDispatcher()).IsCompletedSuccessfully);
        // Runs elsewhere because this thread has to keep the game going in Until.
        var handedOver = Task.Run(() => pipe.TryHandOver("tidewood://shop", timeoutMs: 20_000));
        game.Player.Until(() => handedOver.IsCompleted && links.Count > 0, what: "the link");
        Assert.Equal(["tidewood://shop"], links);
    }
}
