using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>The player has reached a new level and has got its rewards.</summary>
public sealed record PlayerLevelUpEvent(int NewLevel) : IGameEvent;

public interface ILevelUpService
{
    /// <summary>From the request until the player has seen what is new.</summary>
    IValue<bool> LevelUpInProgress { get; }
}

/// <summary>Levels the player up as soon as the experience suffices: one level at a time.</summary>
sealed class LevelUpService : GameService, ILevelUpService
{
    readonly Value<bool> isInProgress = new();
    bool isStateApplied;

    public IValue<bool> LevelUpInProgress => isInProgress;

    /// <summary>While a new state is being taken over, level and experience don't belong together.</summary>
    public void Pause() => isStateApplied = false;

    public void Resume()
    {
        isStateApplied = true;
        Check();
    }

    protected override void Initialize() =>
        Get<IPlayerInventoryService>().Held(Design.Constants.Experience).Watch(_ => Check());

    void Check()
    {
        if (isStateApplied && !isInProgress.Current) Guard.InBackground(LevelUpAsync);
    }

    async Task LevelUpAsync()
    {
        isInProgress.Current = true;
        try
        {
            while (isStateApplied && IsNextLevelReached()) await TakeLevelAsync();
        }
        finally
        {
            isInProgress.Current = false;
        }
    }

    /// <summary>At level 0 nobody has come in yet.</summary>
    bool IsNextLevelReached() =>
        Get<IPlayerService>().Level.Current is > 0 and var level
        && Design.PlayerLevels.Find(new Id<PlayerLevelType>(level + 1)) is { } next
        && next.Requirements.AreMet(Get<IPlayerFacts>());

    /// <summary>The rewards are the player's at once. Their counters wait until they have flown there.</summary>
    async Task TakeLevelAsync()
    {
        var answer = await Get<INetworkService>().Send(new PlayerLevelUpRequest());
        Events.SendEvent(new PlayerLevelUpEvent(answer.PlayerLevel));
        var inventory = Get<IPlayerInventoryService>();
        ItemAmount[] gains = [.. inventory.TakeChangesBy(answer)
            .Select(change => change.Gain).Where(gain => gain.Amount > 0)];
        IDisposable[] heldBack = [.. gains.Select(inventory.HoldBack)];
        try
        {
            var dialog = new LevelUpDialog(answer.PlayerLevel, gains);
            var views = Get<IUiStackingService>();
            await Loop.Until(() => !views.IsCategoryInUse(UiStackingCategory.LoadingScreen));
            await views.AskQueuedAsync(dialog);
            Get<IFlyingRewardPelletService>().DropPellets(gains, dialog.RewardsFrom);
        }
        finally
        {
            foreach (var gain in heldBack) gain.Dispose();
        }
    }
}
