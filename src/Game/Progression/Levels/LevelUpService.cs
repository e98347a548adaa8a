using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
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

public sealed record PlayerLevelUpProcessStatusChangedEvent(bool IsLevelUpInProgress) : IGameEvent;

public interface ILevelUpService
{
    /// <summary>From the request until the player has seen what is new.</summary>
    IValue<bool> LevelUpInProgress { get; }

    /// <summary>Takes each level that the experience suffices for, one at a time. It runs by itself.</summary>
    Task LevelUpAsync();

    /// <summary>Celebrates an island's new level, and lets the rewards fly that the server's answer brought.</summary>
    Task ShowIslandLevelUpAsync(Id<BuildingGroundType> island, int level, IMessage answer);
}

sealed class LevelUpService : GameService, ILevelUpService
{
    readonly Value<bool> isInProgress = new();
    bool isListening;

    public IValue<bool> LevelUpInProgress => isInProgress;

    /// <summary>While a new game state is being applied, level and experience don't belong together.</summary>
    public void StopListeningForXpChanges() => isListening = false;

    public void StartListeningForXpChanges()
    {
        isListening = true;
        Guard.InBackground(LevelUpAsync);
    }

    public async Task LevelUpAsync()
    {
        if (isInProgress.Current || !IsNextLevelReached()) return;
        SetInProgress(true);
        try
        {
            do await TakeLevelAsync();
            while (IsNextLevelReached());
        }
        finally
        {
            SetInProgress(false);
        }
    }

    public Task ShowIslandLevelUpAsync(Id<BuildingGroundType> island, int level, IMessage answer) =>
        CelebrateAsync(answer, new(level, Design.GetLevelUpUnlockData(island, level))
        {
            IslandName = Get<IPlayerService>().IslandName(island).Current,
        });

    protected override void Initialize() =>
        Get<IPlayerInventoryService>().Held(Design.Constants.Experience).Watch(_ => Guard.InBackground(LevelUpAsync));

    void SetInProgress(bool value)
    {
        isInProgress.Current = value;
        Events.SendEvent(new PlayerLevelUpProcessStatusChangedEvent(value));
    }

    /// <summary>Level 0 means that the player hasn't logged in yet.</summary>
    bool IsNextLevelReached()
    {
        var player = Get<IPlayerService>();
        if (!isListening || player.PlayerLevel.Current == 0 || player.PlayerLevel.Current >= player.MaxPlayerLevel)
            return false;
        var level = player.PlayerLevel.Current + 1;
        if (Design.PlayerLevels.Find(new Id<PlayerLevelType>(level)) is { } next)
            return next.Requirements.AreMet(Get<IPlayerFacts>());
        Log.Error<LevelUpService>($"Could not get player level balancing for level {level}");
        return false;
    }

    async Task TakeLevelAsync()
    {
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(new PlayerLevelUpRequest());
        Events.SendEvent(new PlayerLevelUpEvent(answer.PlayerLevel));
        await CelebrateAsync(answer, new(answer.PlayerLevel, Design.GetLevelUpUnlockData(answer.PlayerLevel)));
    }

    /// <summary>The rewards are the player's at once. Their counters wait until they have flown there.</summary>
    async Task CelebrateAsync(IMessage answer, LevelUpDialog dialog)
    {
        var inventory = Get<IPlayerInventoryService>();
        ItemTransaction[] gains = [.. inventory.TakeChangesBy(answer)
            .Select(change => change.ToItemTransaction()).Where(gain => gain.Amount > 0)];
        IDisposable[] heldBack = [.. gains.Select(inventory.HoldBack)];
        try
        {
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
