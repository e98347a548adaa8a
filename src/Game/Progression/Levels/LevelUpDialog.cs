using System.Numerics;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>Celebrates a new level. It can't be left before the player has seen what is new.</summary>
sealed class LevelUpDialog(int level, IReadOnlyList<LevelUpUnlockData> unlocks) : View<bool>
{
    readonly Confetti confetti = new();
    LevelUpLayout layout = null!;
    bool isIntroFinished;

    /// <summary>Null if the level is the player's own.</summary>
    public LocalizerParams? IslandName { get; init; }

    public override bool ClosesOnBackgroundTap => isIntroFinished;

    /// <summary>Where the rewards fly from.</summary>
    public Vector2 RewardsFrom => layout.Claim.WindowBounds.Center;

    protected override void OnCreated()
    {
        layout = Add(new LevelUpLayout(level, IslandName, unlocks.Count, Get<UiRoot>().Size.X));
        layout.Claim.Action = () => Complete(true);
        Add(confetti);
    }

    protected override void OnStarted() => InBackground(PlayIntroAsync);

    async Task PlayIntroAsync()
    {
        await Shown;
        Get<IAudioService>().Play("level-up");
        InBackground(confetti.PopAsync);
        await layout.PlayIntroAsync(unlocks);
        isIntroFinished = true;
    }
}
