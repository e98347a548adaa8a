using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>Celebrates a new level. It can't be left before the player has seen what is new.</summary>
sealed class LevelUpDialog(int level, IReadOnlyList<ItemAmount> gains) : View<bool>
{
    LevelUpLayout layout = null!;
    bool isSeen;

    public override bool ClosesOnBackgroundTap => isSeen;

    /// <summary>Where the rewards fly from.</summary>
    public Vector2 RewardsFrom => layout.Claim.WindowBounds.Center;

    protected override void OnCreated()
    {
        layout = Add(new LevelUpLayout(level - 1, gains));
        layout.Claim.ActionAsync = () =>
        {
            Complete(true);
            return Task.CompletedTask;
        };
    }

    protected override void OnStarted() => InBackground(CelebrateAsync);

    async Task CelebrateAsync()
    {
        await Shown;
        Get<IAudioService>().Play("level-up");
        await layout.CelebrateAsync(level, [.. Get<IBalancingDataService>().Current.UnlocksAt(level)
            .Where(unlock => unlock.Kind != LevelUnlockKind.Reward).OrderByDescending(unlock => unlock.IsNew)]);
        isSeen = true;
    }
}
