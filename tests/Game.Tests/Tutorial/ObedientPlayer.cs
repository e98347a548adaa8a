/*
 * Plays the game in a test by following the tutorial's pointers until a given condition holds.
 * PlayUntil looks twice a second of game time for something to press, and PressWhatIsShown picks
 * one thing at most per look. What was pressed and the longest idle stretch are kept on the
 * instance, so they add up over several calls.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Tutorial;

/// <summary>Presses only what the tutorial points at, and goes on where somebody talks.</summary>
sealed class ObedientPlayer(TestIsland island)
{
    static readonly Vector2 JustUnderTip = new(0, 8);

    /// <summary>How long nothing was pointed at, at the most.</summary>
    public double LongestWait { get; private set; }

    /// <summary>What was pressed, for the message when it ends nowhere.</summary>
    public List<string> Pressed { get; } = [];

    /// <param name="limit">Seconds.</param>
    public void PlayUntil(Func<bool> isDone, double limit)
    {
        var end = island.Loop.Now + limit;
        var idleSince = island.Loop.Now;
        while (!isDone())
        {
            // The message is built from the open views, the last nine presses and the floating
            // text, so a stuck run tells where it stuck.
            Assert.True(island.Loop.Now < end, $"Not done after {limit} s. Open: "
                + string.Join(", ", island.Get<IUiStackingService>().Views.Select(view => view.GetType().Name))
                + $". Pressed last: {string.Join(", ", Pressed.TakeLast(9))}. "
                + $"It says: {island.Player.Find<FloatingText>()?.Find<Localizer>()?.Shows}");
            if (PressWhatIsShown()) idleSince = island.Loop.Now;
            // A press has just moved idleSince to now and adds 0. Without one the gap grows by
            // about half a second per round.
            LongestWait = Math.Max(LongestWait, island.Loop.Now - idleSince);
            island.Player.RunFor(.5);
        }
    }

    bool PressWhatIsShown()
    {
        // The order matters: a conversation or level-up is dealt with before arrows, which may
        // point at something beneath it.
        if (island.Player.Find<ConversationDialog>() is { } talk) return Press(talk, "(conversation)");
        if (island.Player.Find<LevelUpDialog>() is { } levelUp && levelUp.Find<Button>() is { } collect)
            return Press(collect, "(level up)");
        // A faded arrow still exists with opacity 0, so it is left out here.
        var pointer = island.Player.Find<UiFloatingArrowBehaviour>(shown => shown.Opacity > 0);
        if (pointer?.Target is { } control) return Press(control, control.GetType().Name);
        var world = island.Get<Engine.Entities.World>();
        var arrow = world.With<TutorialPointerTarget>().With<SpawnedView>().FirstOrDefault();
        // FirstOrDefault gives an entity that doesn't exist when nothing is pointed at.
        if (!arrow.Exists) return false;
        var point = island.Get<WorldCamera>().ToWindow(arrow.Get<WorldPosition>().Value).Point + JustUnderTip;
        if (island.Player.Ui.Pick(point) is not null) return false; // Out of sight. The camera may be on its way.
        Pressed.Add($"{arrow.Get<TutorialPointerTarget>().Thing}");
        island.Player.ClickAt(point);
        return true;
    }

    bool Press(UiNode node, string name)
    {
        Pressed.Add(name);
        island.Player.ClickAt(node.WindowBounds.Center);
        return true;
    }
}
