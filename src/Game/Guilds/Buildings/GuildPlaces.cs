/*
 * Gives each fixed place a view and, once the setup is complete, an entity on its world slot with
 * the tag by which its tap system finds it. A place with a size also gets a collider on the
 * interactable layer. GuildPlaceView chooses which look of the model to show from a guild's level,
 * and chooses again when the guild, the visited player or the return home is announced.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Buildings.Models;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Slots;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Guilds.Buildings;

/// <summary>
/// This tag and the four below hold no data. Each serves as the type argument of one
/// GuildPlaceTapSystem, which requires it, so a place without its tag doesn't react to taps.
/// </summary>
public readonly record struct GuildLighthouseTag;

public readonly record struct GuildMessageBoardBuildingTag;

public readonly record struct GuildProjectBuildingTag;

public readonly record struct GuildBankBuildingTag;

public readonly record struct LeagueStatueTag;

/// <summary>The places of Beacon Rock that are always there, whoever's islands are shown.</summary>
static class GuildPlaces
{
    const float LighthouseZoomScale = 1.6f;

    public static void AddTo(GameSetup game)
    {
        // Has no OnlyAtHomeTag, unlike the project house, the bank and the log, and is the only
        // place with a zoom scale other than 1.
        Place("GuildLighthouseAsset", GuildPlaceModels.Lighthouse, new(3, 6, 3), WorldSlotType.GuildLighthouse,
            place => place.Set<GuildLighthouseTag>().Set(new FocusSettings(new(2, 2))), LighthouseZoomScale);
        Place("GuildProjectHouseAsset", GuildPlaceModels.ProjectHouse, new(4.4f, 3.2f, 3.4f),
            WorldSlotType.GuildProjectHouse, place => place.Set<GuildProjectBuildingTag>().Set<OnlyAtHomeTag>());
        Place("GuildBankBuildingAsset", GuildPlaceModels.Bank, new(3, 3, 3.2f), WorldSlotType.GuildBank,
            place => place.Set<GuildBankBuildingTag>().Set<OnlyAtHomeTag>());
        Place("GuildLogBuildingAsset", GuildPlaceModels.Log, new(2.2f, 2.5f, 2.2f), WorldSlotType.GuildLog,
            place => place.Set<GuildMessageBoardBuildingTag>().Set<OnlyAtHomeTag>());
        // Without a size there is no collider, and without a tag no tap system looks for it: the
        // square is only scenery.
        Place("GuildSquareAsset", GuildPlaceModels.Square, null, WorldSlotType.GuildSquare, _ => { });

        // Every look of the statue gets a view, but only the default one gets an entity below.
        foreach (var statue in LeagueStatueModels.Bands.Append(LeagueStatueModels.Default))
            game.View(statue, () => new SceneObject
            {
                Children = [new ModelObject { Key = statue }], Components = [Touchable(new(2.4f, 4, 2.4f))],
            });
        Create(LeagueStatueModels.Default, game.Get<IGuildService>().LeagueStatueWorldSlotId,
            place => place.Set<LeagueStatueTag>());

        // The view's name ties the two steps together: it is registered here and used again when
        // the entity is created.
        void Place(
            string view, string model, Vector3? size, Id<WorldSlotType> slot, Action<Entity> mark, float zoomScale = 1)
        {
            game.View(view, () => new GuildPlaceView(model) { Components = size is { } box ? [Touchable(box)] : [] });
            Create(view, slot, mark, zoomScale);
        }

        // Waits for the end of the setup before it fetches the world and creates the entity. The
        // mark runs last, on an entity that already has its slot and the tag that keeps taps from
        // selecting it.
        void Create(string view, Id<WorldSlotType> slot, Action<Entity> mark, float zoomScale = 1) => game.WhenComplete(
            () => mark(game.Get<Engine.Entities.World>().CreateOnSlot(view, slot, zoomScale)
                .Set<IgnoreSelectionByTapTag>()));
    }

    /// <summary>
    /// The centre lies at half the height, so the box stands on the ground: a height of 3 reaches
    /// from 0 to 3.
    /// </summary>
    static BoxCollider Touchable(Vector3 size) =>
        new() { Layer = IslandLayers.Interactable, Center = new(0, size.Y / 2, 0), Size = size };
}

/// <summary>Shows the level of a model that goes with the level of the guild whose island is shown.</summary>
sealed class GuildPlaceView : SceneObject
{
    /// <summary>From these guild levels on it shows its second and third look.</summary>
    static readonly int[] Steps = [3, 7];

    readonly string key;
    readonly ModelObject model = new();

    public GuildPlaceView(string key)
    {
        this.key = key;
        Add(model);
    }

    protected override void OnEnabled()
    {
        Listen<GuildUpdatedEvent>(_ => Show());
        Listen<OtherPlayerDataUpdatedEvent>(_ => Show());
        Listen<ReturnToOwnArchipelagoEvent>(_ => Show());
        // The events tell only of later changes, so the present level has to be shown once here.
        Show();
    }

    void Show()
    {
        // On a visit the host's guild counts, even if the host has none; the player's own guild
        // counts only at home.
        var level = Get<IVisitOtherPlayerService>().Visited is { } island
            ? island.GuildMember?.GuildLevel
            : Get<IGuildService>().CurrentGuild?.Level;
        // Without a guild the level is null, every comparison with it is false, and the first look
        // is shown. Level 2 also gives 1, levels 3 to 6 give 2, and 7 or more gives 3.
        model.Key = $"{key}/{1 + Steps.Count(step => level >= step)}";
    }
}
