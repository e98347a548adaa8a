/*
 * Keeps a sign with the island's name on each owned ground and lets a tap rename it. Initialize
 * watches all grounds, and each change runs Show, which creates or destroys the sign's entity and
 * decides whether it takes taps. Create gives the entity its place, its view by template and its
 * tap handler, and hangs an IslandNameSignText on it. That text follows the name, the camera's
 * distance and the map mode by itself, so Show has nothing to do when an island is renamed.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.NameSigns;

public readonly record struct IslandNameSignTag(Id<BuildingGroundType> Ground);

/// <summary>
/// Puts a name sign on the beach of each open island. At home, a tap on it renames the island; that of the guild keeps
/// its name.
/// </summary>
sealed class IslandNameSigns : GameService
{
    public const string Template = "island/name-sign";

    /// <summary>Square to the camera, as the plate with the name is.</summary>
    static readonly Quaternion Facing = Quaternion.CreateFromAxisAngle(Vector3.UnitY, .6f);

    /// <summary>
    /// Holds the signs that stand now. An entry and its entity come and go together, which lets
    /// Show run any number of times without making a second sign.
    /// </summary>
    readonly Dictionary<Id<BuildingGroundType>, Entity> signs = [];

    public static SceneObject CreateView()
    {
        // The box reaches from .7 - .8 = -.1 to .7 + .8 = 1.5 in height, so it starts just below
        // the ground.
        var touchable = new BoxCollider
        {
            Layer = IslandLayers.Interactable, Center = new(0, .7f, 0), Size = new(2.4f, 1.6f, 1.2f),
        };
        return new()
        {
            Children = [new ModelObject { Key = "sign/island-name", Scale = new(1.5f) }],
            Components = [touchable, new SceneObjectEntityLink()],
        };
    }

    protected override void Initialize()
    {
        foreach (var type in Design.BuildingGrounds)
            Get<IBuildingGroundService>().Shown(type.Id).Watch(Show);
    }

    /// <summary>
    /// Ownership is settled first, then the tag. A ground that isn't owned and has no sign passes
    /// both branches and returns at the lookup.
    /// </summary>
    void Show(BuildingGround ground)
    {
        var id = ground.Type.Id;
        if (ground.IsOwned && !signs.ContainsKey(id)) signs[id] = Create(ground);
        else if (!ground.IsOwned && signs.Remove(id, out var sign)) sign.Destroy();
        if (!signs.TryGetValue(id, out var standing)) return;
        // Decided anew on each change and in both directions, since a sign that stays standing may
        // go from home to a visit and back.
        if (ground.IsForeign || ground.Type.IsGuildOwned) standing.Set<IgnoreInteractionTag>();
        else standing.Remove<IgnoreInteractionTag>();
    }

    Entity Create(BuildingGround ground)
    {
        var id = ground.Type.Id;
        // The tap handler captures just the ID, so it doesn't hold on to the state the ground had
        // when the sign was made.
        var sign = Get<Engine.Entities.World>().Create()
            .Set(new IslandNameSignTag(id))
            .Set(new WorldPosition(ground.Origin + ground.Type.Landscape.NameSign.ToVector3()))
            .Set(new WorldRotation(Facing))
            .Set(new ViewAssetReference(Template)).Set(new DisabledByType())
            .Set(new DisableOnTidewoodFlag(TidewoodFlag.EditMode | TidewoodFlag.PlacementMode))
            .Set(new OpenViewOnTap(_ => RenameAsync(id)));
        sign.HangSign(new IslandNameSignText(id), height: .4f);
        return sign;
    }

    /// <summary>
    /// The feature is checked at the tap, so signs needn't be rebuilt when renaming is unlocked.
    /// Until then the tap shows the level needed, at the pointer.
    /// </summary>
    async Task RenameAsync(Id<BuildingGroundType> island)
    {
        if (Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.IslandNames))
        {
            await Get<IUiStackingService>().AskAsync(new ChangeIslandNameDialog(island));
            return;
        }
        // Without requirements, or without a level among them, the text names level 1.
        var level = Design.FeatureUnlocks[FeatureUnlockType.IslandNames].Requirements?.MinPlayerLevel ?? 1;
        Get<IFloatingTextService>()
            .ShowText(Get<IInputService>().PointerPosition, LocalizerParams.CreateText("names.island.locked", level));
    }
}

/// <summary>
/// The island's present name, on a plate in front of the board. It grows with the board, and is larger on the map.
/// </summary>
sealed class IslandNameSignText(Id<BuildingGroundType> island) : UiNode, IUpdated
{
    /// <summary>At this distance of the camera the board is as wide as a usual name.</summary>
    const float UsualDistance = 46;

    readonly Localizer text = new() { MaxLines = 1 };
    readonly Panel plate = new() { Style = Plates.Pill, Padding = new(18, 0), BlocksPointer = false };
    /// <summary>
    /// Starts at the smallest value Update can find, so with a distant camera the first frame
    /// causes no resize.
    /// </summary>
    float growth = 1;

    /// <summary>In steps, so that the plate isn't painted anew in each frame of a zoom.</summary>
    public void Update(float delta)
    {
        // Rounded to quarters between 1 and 2.5: at a distance of 30, 46 / 30 = 1.53 becomes 1.5,
        // and from 46 on it stays 1. Quarters are exact in a float, so the comparison below is
        // reliable.
        var wanted = MathF.Round(Math.Clamp(UsualDistance / Get<WorldCamera>().Distance, 1, 2.5f) * 4) / 4;
        if (wanted == growth) return;
        growth = wanted;
        Resize();
    }

    protected override void OnCreated()
    {
        plate.Add(text);
        Add(plate);
    }

    protected override void OnEnabled()
    {
        Watch(Get<IPlayerService>().IslandName(island), name => text.Shows = name);
        Listen<TidewoodFlagsChangedEvent>(_ => Resize());
        // The listener reports only later changes of the flags; this call gives text and plate
        // their first size.
        Resize();
    }

    /// <summary>
    /// On the map the sizes are fixed and growth has no effect, but Update keeps it current for the
    /// return. Off the map a growth of 1.5 gives text of 36 on a plate 67.5 high.
    /// </summary>
    void Resize()
    {
        var isOnMap = Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.SeamlessZoomMode);
        text.Style = isOnMap ? TextStyles.Heading with { Size = 42 } : TextStyles.Body with { Size = 24 * growth };
        plate.Height = isOnMap ? 75 : 45 * growth;
    }
}
