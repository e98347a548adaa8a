/*
 * Shows a level as a number in a heart, with a bar for the share of points gathered towards the
 * next level. Setup puts both in place at once, while AnimateFriendshipPointGainAsync moves them
 * from whatever is shown to the new values, so Setup with the old values belongs before it. Both
 * get the fill from Share, which makes the bar and the label for the highest level agree at the
 * end. Destroying the node cancels a running animation through UntilDestroyed.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;

/// <summary>The friendship's level in a heart, and a bar towards the next one.</summary>
sealed class FriendshipLevelDisplay : UiNode
{
    const float MinFillAmount = .1f, FillSeconds = .5f, PauseWhenFull = .5f, PulseScale = 1.3f, PulseSeconds = .3f;

    readonly Localizer number;
    readonly Localizer maxLevelLabel;
    readonly ProgressBar bar;
    readonly UiNode heart;

    public FriendshipLevelDisplay(float heartSize)
    {
        var style = TextStyles.On(Palette.Red, heartSize * .42f);
        number = new() { Style = style, Margin = new(0, 0, 0, heartSize * .08f) };
        maxLevelLabel = new("friendship.max") { Active = false, MaxLines = 1, Margin = new(heartSize * .3f, 0, 0, 0) };
        bar = new()
        {
            Colors = Palette.Red, Height = heartSize * .36f, Seconds = FillSeconds, Ease = Ease.Linear,
            Children = [maxLevelLabel],
        };
        heart = new() { AlignX = Align.Start, Children = [new IconView("heart", heartSize), number] };
        Children =
        [
            new Panel
            {
                // The pill starts under the middle of the heart, and its padding keeps the bar
                // clear of most of the rest. For a heart of 108 that is a margin of 54 and a
                // padding of 32.4.
                Style = Plates.Pill, BlocksPointer = false, AlignY = Align.Center, Children = [bar],
                Margin = new(heartSize * .5f, 0, 0, 0), Padding = new(heartSize * .3f, 7, 7, 7),
            },
            heart,
        ];
    }

    /// <summary>From a tenth, so that a new level never looks empty, up to 1.</summary>
    public static float GetPercentProgressForNextLevel(long points, long nextRequired, long currentRequired) =>
        nextRequired < 1 || nextRequired <= currentRequired
            ? 1
            : Math.Clamp((float)(points - currentRequired) / (nextRequired - currentRequired), MinFillAmount, 1);

    public void Setup(int level, int points, NpcType npc)
    {
        number.Shows = level;
        bar.SetValueWithoutAnimation(Share(level, points, npc));
        maxLevelLabel.Active = level == npc.MaxLevel;
    }

    /// <param name="start">Where the gained points fly from; without it only the bar moves.</param>
    public async Task AnimateFriendshipPointGainAsync(
        int previousLevel, int level, int points, int gained, NpcType npc, UiNode? start = null, Action? landed = null)
    {
        if (gained > 0 && start is not null) await DropPelletAsync(gained, start);
        // Stops here if the node was destroyed during the flight, before the callback runs for a
        // display that is gone.
        UntilDestroyed.ThrowIfCancellationRequested();
        // Runs once the points have arrived, or straight away when none fly, and before the bar
        // moves.
        if (landed is not null) Guard.Run(landed);

        // Not awaited, so the bar pulses while it fills.
        _ = Tween.PunchScale(bar, new(0, .35f, 0), PulseSeconds);
        // Rolls over once however many levels were gained: from 1 to 3 the bar fills once and the
        // heart goes straight to 3.
        if (previousLevel < level) await RollOverAsync(level);
        await Over(bar.FillAsync(Share(level, points, npc)));
        maxLevelLabel.Active = level == npc.MaxLevel;
    }

    /// <summary>
    /// With 30 points required for this level and 80 for the next, 55 points give 25 / 50 = .5,
    /// while 31 give .02, which is raised to .1. The highest level, or one without a type, gives a
    /// full bar. Any other level needs a type for level + 1.
    /// </summary>
    static float Share(int level, int points, NpcType npc) =>
        level != npc.MaxLevel && npc.TryGetFriendshipLevelType(level) is { } current
            ? GetPercentProgressForNextLevel(
                points, npc.TryGetFriendshipLevelType(level + 1)!.RequiredPoints, current.RequiredPoints)
            : 1;

    async Task DropPelletAsync(int gained, UiNode start)
    {
        await Get<IFlyingRewardPelletService>().DropNonInventoryPelletAsync(
            "heart", gained, start.WindowBounds.Center, bar.WindowBounds.Center, Vector2.Zero, PelletFlyData.Default);
        Get<IAudioService>().Play("progress");
    }

    /// <summary>
    /// The number changes while the bar is empty, between the full bar of the old level and the
    /// pulse of the heart. It takes about 1.6 seconds: .5 to fill, .5 to pause and .3 each way for
    /// the heart.
    /// </summary>
    async Task RollOverAsync(int level)
    {
        await Over(bar.FillAsync(1));
        await Stage.Loop.Delay(PauseWhenFull, UntilDestroyed);
        bar.SetValueWithoutAnimation(0);
        number.Shows = level;
        await Over(Tween.Scale(heart, PulseScale, PulseSeconds).Ended);
        await Over(Tween.Scale(heart, 1, PulseSeconds).Ended);
    }

    /// <summary>Whatever cuts an animation short, the next one follows. Only closing ends the sequence.</summary>
    Task Over(Task animation) => Task.WhenAny(animation).WaitAsync(UntilDestroyed);
}
