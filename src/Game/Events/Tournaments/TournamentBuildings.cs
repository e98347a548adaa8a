/*
 * Puts the player and guild tournament buildings into the world and answers taps on them. AddTo
 * registers a view and a tagged entity for each building, then the two tap systems and the quest
 * guidance. The tag joins the two halves: the entity carries it, and the query of the matching tap
 * system asks for it. The shared base class drops taps that come at a bad moment, and its
 * subclasses choose between the tournament dialog and a short floating text.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Events.Tournaments;

public readonly record struct PlayerTournamentBuildingTag;

public readonly record struct GuildTournamentBuildingTag;

/// <summary>The winners' stand at home, and the guilds' pavilion on Beacon Rock.</summary>
static class TournamentBuildings
{
    const float SeamlessZoomScale = 1.6f;

    /// <summary>"Show me" for quests that ask for points.</summary>
    static readonly Guidance ShowMe = new("tournament", async guidance =>
    {
        // The position is read from the current balancing data on each run. If FocusAsync returns
        // false, the guidance ends with false and no arrow appears.
        var slots = guidance.Get<IBalancingDataService>().Current.WorldSlots;
        var place = slots[WorldSlotType.PlayerTournament].Position.ToVector3();
        if (!await guidance.Get<IGameCamera>().FocusAsync(place)) return false;
        await guidance.Get<IGuidanceService>().ShowGuidanceArrowAtPositionAsync(place);
        return true;
    });

    public static void AddTo(GameSetup game)
    {
        Add<PlayerTournamentBuildingTag>(game, TournamentModels.PlayerBuilding, WorldSlotType.PlayerTournament);
        Add<GuildTournamentBuildingTag>(game, TournamentModels.GuildBuilding, WorldSlotType.GuildTournament);
        game.System<PlayerTournamentBuildingTapSystem>();
        game.System<GuildTournamentBuildingTapSystem>();
        game.QuestGuidance(ShowMe);
    }

    /// <summary>
    /// The one string is the model key, the view key and the name given to CreateOnSlot, so it has
    /// to match a model that TournamentModels registers. The entity is created in the WhenComplete
    /// callback, and the World is fetched only there.
    /// </summary>
    static void Add<TTag>(GameSetup game, string model, Id<WorldSlotType> slot) where TTag : struct
    {
        game.View(model, () => new Building(model));
        game.WhenComplete(() => game.Get<Engine.Entities.World>()
            .CreateOnSlot(model, slot, SeamlessZoomScale).Set<TTag>().Set<IgnoreSelectionByTapTag>()
            .Set<OnlyAtHomeTag>());
    }

    sealed class Building : SceneObject
    {
        public Building(string model)
        {
            Add(new ModelObject { Key = model });
            // The tap area is 4 by 4 wide and 3 high for both models. A model that outgrows it
            // needs new corners here.
            Add(BoxCollider.Around(new(new(-2, 0, -2), new(2, 3, 2)), IslandLayers.Interactable));
        }
    }
}

/// <summary>Handles one tap at a time on the building with this tag, unless the player is busy or away.</summary>
public abstract class ATournamentBuildingTapSystem<TTag> : GameSystem where TTag : struct
{
    /// <summary>
    /// One of these flags is enough to drop a tap.
    /// </summary>
    const TidewoodFlag Blocking =
        TidewoodFlag.PlacementMode | TidewoodFlag.EditMode | TidewoodFlag.BuildingSelectedMode | TidewoodFlag.Visiting;

    bool tapInProgress;

    /// <summary>
    /// Update never looks at an entity itself, so this query is what ties it to a tap on the
    /// building with TTag.
    /// </summary>
    protected override void OnCreated() => Require(World.With<InteractableInput>().With<TTag>());

    protected override void Update(float delta)
    {
        if (tapInProgress || Get<ITidewoodGlobalsService>().IsAnySet(Blocking)) return;
        Guard.InBackground(async () =>
        {
            tapInProgress = true;
            // Disposal clears the flag even when HandleTapAsync throws. Without that, one failure
            // would block the later taps.
            using var _ = new DisposeAction(() => tapInProgress = false);
            await HandleTapAsync();
        });
    }

    protected abstract Task HandleTapAsync();

    protected Task SayAsync(LocalizerParams text) =>
        Get<IFloatingTextService>().ShowTextAsync(Get<IInputService>().PointerPosition, text);
}

sealed class PlayerTournamentBuildingTapSystem : ATournamentBuildingTapSystem<PlayerTournamentBuildingTag>
{
    protected override Task HandleTapAsync()
    {
        var tournament = Get<IPlayerTournamentService>();
        var requirements = tournament.TournamentBalancingAsset.Requirements;
        return requirements.AreMet(Get<IPlayerFacts>())
            ? tournament.OpenTournamentDialogAsync()
            : SayAsync(CreateText(tournament.PlayerTournamentUnlocksAtLevelLocaKey, requirements?.MinPlayerLevel ?? 0));
    }
}

sealed class GuildTournamentBuildingTapSystem : ATournamentBuildingTapSystem<GuildTournamentBuildingTag>
{
    protected override Task HandleTapAsync()
    {
        var guild = Get<IGuildService>();
        var members = Get<IGuildMemberManagement>();
        // Without a guild the tap ends here, and no text is shown.
        if (!guild.IsPlayerInGuild) return Task.CompletedTask;
        var tournament = Get<IGuildTournamentService>();
        var player = Get<IPlayerService>().PlayerId.Current;
        // Probation counts only while the event runs. A member in probation gets the text below
        // during the event; before or after it, the same member goes to OpenTournamentDialogAsync
        // like the others.
        if (!Get<IEventService>().IsRunning(tournament.TournamentBalancingAsset.Id)
            || !members.IsMemberInProbation(player)) return tournament.OpenTournamentDialogAsync();
        // The remaining seconds become a ticking duration inside the text.
        var left = CreateDurationTicking(members.GetRemainingProbationTimeInSeconds(player));
        return SayAsync(CreateText(guild.UnlockAfterProbationLocaKey, left));
    }
}
