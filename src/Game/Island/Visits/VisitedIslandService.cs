using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Visits;

/// <summary>A visit is over, and the player's own state has been loaded again.</summary>
public sealed record ReturnedHomeEvent : IGameEvent;

/// <summary>
/// Shows another player's islands in place of the own ones. Those are only set aside, and answers still reach them.
/// A reconnect leaves the visit alone; the own state is loaded on the way home.
/// </summary>
public interface IVisitedIslandService
{
    bool IsVisiting { get; }

    /// <summary>What the server told of the visited player; null at home.</summary>
    OtherPlayerGameStateResponse? Visited { get; }

    /// <summary>May be called again during a visit, for the next player.</summary>
    Task ShowAsync(OtherPlayerGameStateResponse island);

    /// <summary>The own islands are back at once; the task ends when they are up to date.</summary>
    Task ReturnHomeAsync();
}

sealed class VisitedIslandService : GameService, IVisitedIslandService
{
    IDisposable? mode, suspension;

    public bool IsVisiting => mode is not null;

    public OtherPlayerGameStateResponse? Visited { get; private set; }

    public async Task ShowAsync(OtherPlayerGameStateResponse island)
    {
        Visited = island;
        mode ??= Get<ITidewoodGlobalsService>().Enter(TidewoodFlag.Visiting);
        suspension ??= Get<IPlayerGameState>().Suspend();
        Get<IQuestService>().UpdateVisitingPlayerFinishedQuests(island.FinishedQuestForVisualCue);
        await Get<IBuildingGroundService>()
            .SetDataAsync(island.BuildingGround, isOwnPlayerData: false, removeNotSetData: true);
        Get<IBuildingService>().SetData(
            [.. island.Building, .. island.GuildBuilding], isPlayerData: false, isComplete: true);
    }

    public async Task ReturnHomeAsync()
    {
        if (mode is null) return;
        Visited = null;
        Get<IBuildingService>().SetData([], isPlayerData: false, isComplete: true);
        Get<IBuildingGroundService>().ShowOwnGrounds();
        Get<IQuestService>().UpdateVisitingPlayerFinishedQuests(null);
        mode.Dispose();
        suspension?.Dispose();
        mode = null;
        suspension = null;
        await Get<IPlayerGameState>().RefreshAsync();
        Events.SendEvent(new ReturnedHomeEvent());
    }
}

readonly record struct SetAsideTag;

/// <summary>
/// During a visit, hides all that is the player's own, and a frame later, when its views are off, takes it out of all
/// queries. That includes what arrives meanwhile.
/// </summary>
[RunsIn(SystemGroup.Input, Place.First)]
sealed class SetOwnIslandAsideSystem : GameSystem
{
    protected override void Update(float delta)
    {
        if (!Get<IVisitedIslandService>().IsVisiting)
        {
            foreach (var own in World.Everything.With<SetAsideTag>())
                own.Remove<SetAsideTag>().Remove<Disabled>().Show(HideReasons.VisitingOtherPlayer);
            return;
        }
        foreach (var own in World.With<PlayerOwnedTag>())
            if (own.Has<SetAsideTag>()) own.Set<Disabled>();
            else own.Set<SetAsideTag>().Hide(HideReasons.VisitingOtherPlayer);
    }
}
