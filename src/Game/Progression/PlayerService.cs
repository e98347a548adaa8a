/*
 * Holds the player's profile as observable values, among them name, level, league, picture and
 * island names. ProgressionFeature ties the setters to game states and server answers; some of
 * them also send an event when something really changed. Progress is derived, and is worked out
 * again when the level or the shown experience changes. Island names come from one of two
 * dictionaries, the player's own or the one given to ShowVisitedIslandNames, with the design's
 * name as fallback.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression;

sealed class PlayerService : GameService, IPlayerService
{
    readonly Value<string> name = new("");
    readonly Value<int> level = new(), shiftLevel = new(), league = new(1), deletionTime = new();
    readonly Value<PlayerVisualParam> visual = new(new());
    readonly Value<LevelProgress> progress = new();
    readonly KeyedValues<Id<BuildingGroundType>, LocalizerParams> islandNames;
    Dictionary<int, string> givenNames = [];
    /// <summary>
    /// While this isn't null it hides givenNames altogether: an island missing here gets the
    /// design's name, not the player's own.
    /// </summary>
    Dictionary<int, string>? visitedNames;

    /// <summary>
    /// NameOf is an instance method, which a field initializer can't refer to.
    /// </summary>
    public PlayerService() => islandNames = new(NameOf);

    public IValue<long> PlayerId => Get<ILoginService>().PlayerId;

    public IValue<string> PlayerName => name;

    public string PlayerCommunityPageId { get; private set; } = "";

    public IValue<int> PlayerLevel => level;

    public int MaxPlayerLevel => Design.PlayerLevels.Count;

    public IValue<LevelProgress> Progress => progress;

    public IValue<int> ShiftLevel => shiftLevel;

    public IValue<int> PlayerLeague => league;
    public int PlayerSubLeagueAmount => Design.Tournaments[TournamentType.Player].SubLeagueAmount;

    public IValue<PlayerVisualParam> Visual => visual;

    public IValue<int> GdprDeletionTime => deletionTime;

    public IValue<LocalizerParams> IslandName(Id<BuildingGroundType> island) => islandNames[island];

    public LocalizerParams IslandPlace(Id<BuildingGroundType> island) => GivenNameOf(island) is { } given
        ? LocalizerParams.CreateText("names.island.place", given)
        : LocalizerParams.CreateText(Design.BuildingGrounds[island].PlaceKey);

    public void SetPlayerData(PlayerGameStateResponse state)
    {
        name.Current = state.PlayerName;
        PlayerCommunityPageId = state.CommunityPageId;
        SetPlayerLevel(state.PlayerLevel);
        SetPlayerShiftLevel(state.PlayerShiftLevel);
        deletionTime.Current = state.GdprDeletionTime;
        visual.Current = state.Visual ?? new();
        // The last record for the player league wins; without one the league keeps its value,
        // which is 1 at the start.
        if (state.League.LastOrDefault(known => known.BalancingId == TournamentType.Player.Value) is { } own)
            SetPlayerLeague(own);
    }

    public void SetPlayerLeague(LeagueParam reached) => league.Current = reached.Level;

    public void SetPlayerLevel(int newLevel)
    {
        // An equal level sends no event, so a repeated game state doesn't announce the same level
        // again.
        if (level.Current == newLevel) return;
        level.Current = newLevel;
        Events.SendEvent(new PlayerLevelChangedEvent(newLevel));
    }

    public void SetPlayerName(string newName)
    {
        // An empty name in an answer leaves the known one in place.
        if (newName != "") name.Current = newName;
    }

    public void SetPlayerShiftLevel(int newLevel)
    {
        if (shiftLevel.Current == newLevel) return;
        shiftLevel.Current = newLevel;
        Events.SendEvent(new PlayerShiftLevelChangedEvent());
    }

    public void SetIslandName(IslandParam? island)
    {
        // A null record or an empty name changes nothing, so this can't take a name away;
        // SetIslandNames can.
        if (island is not { Name.Length: > 0 }) return;
        if (givenNames.GetValueOrDefault(island.BalancingId) == island.Name) return;
        givenNames[island.BalancingId] = island.Name;
        islandNames.Refresh();
        Events.SendEvent(new IslandNameChangedEvent(new(island.BalancingId)));
    }

    public void SetPlayerVisualParam(PlayerVisualParam chosen) => visual.Current = chosen;

    public void SetGdprDeletionTime(int time) => deletionTime.Current = time;

    public void SetIslandNames(IEnumerable<IslandParam> islands)
    {
        var before = givenNames;
        givenNames = NamesOf(islands);
        islandNames.Refresh();
        // The new names are in place by now, so listeners read them. Missing and empty count as
        // the same: an island that was "Bay" and is left out now gets an event, one that never had
        // a name doesn't.
        foreach (var island in Design.BuildingGrounds.Select(ground => ground.Id))
            if (givenNames.GetValueOrDefault(island.Value, "") != before.GetValueOrDefault(island.Value, ""))
                Events.SendEvent(new IslandNameChangedEvent(island));
    }

    /// <summary>
    /// Null goes back to the player's own names, which may have changed meanwhile. An empty list
    /// doesn't: it shows the design's names.
    /// </summary>
    public void ShowVisitedIslandNames(IEnumerable<IslandParam>? islands)
    {
        visitedNames = islands is null ? null : NamesOf(islands);
        islandNames.Refresh();
    }

    protected override void Initialize()
    {
        level.Watch(_ => ShowProgress());
        Get<IPlayerInventoryService>().Shown(Design.Constants.Experience).Watch(_ => ShowProgress());
    }

    /// <summary>
    /// Drops empty names, then keeps the first record of each island, as ToDictionary throws on a
    /// repeated key: (1, ""), (1, "A"), (1, "B") gives "A" for 1.
    /// </summary>
    static Dictionary<int, string> NamesOf(IEnumerable<IslandParam> islands) =>
        islands.Where(island => island.Name != "").DistinctBy(island => island.BalancingId)
            .ToDictionary(island => island.BalancingId, island => island.Name);

    void ShowProgress() => progress.Current = LevelProgress.Of(
        Design, level.Current, Get<IPlayerInventoryService>().Shown(Design.Constants.Experience).Current);

    LocalizerParams NameOf(Id<BuildingGroundType> island) =>
        GivenNameOf(island) ?? LocalizerParams.CreateText(Design.BuildingGrounds[island].NameKey());

    LocalizerParams? GivenNameOf(Id<BuildingGroundType> island) =>
        (visitedNames ?? givenNames).GetValueOrDefault(island.Value) is { Length: > 0 } given
            ? LocalizerParams.CreateUnlocalizedPlainText(given)
            : null;
}
