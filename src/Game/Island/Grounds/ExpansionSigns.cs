/*
 * Keeps one sign entity for each expansion for sale on the shown grounds. Initialize watches each
 * ground, and a change of it or of the player's level runs Show, which destroys outdated signs,
 * creates missing ones and sets the model on all that remain. AddViews has to register those
 * models as views, since a sign refers to its view by the model's key.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Ui.Land;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>On the sign of an expansion that can be bought.</summary>
public readonly record struct BuyableExpansionSignTag(Id<BuildingGroundType> Ground, int ClientExpansionId);

/// <summary>
/// Puts a sign in the middle of each expansion that is for sale. The recommended one stands out, unless the player's
/// level is still too low for any.
/// </summary>
sealed class ExpansionSigns : GameService
{
    const float Size = 1.9f;

    /// <summary>
    /// The key names the ground and the expansion but not the owner, so a sign can be reused when
    /// the view changes between an own and a visited ground.
    /// </summary>
    readonly Dictionary<BuyableExpansionSignTag, Entity> signs = [];

    /// <summary>Each model of a sign is also the key of a view.</summary>
    public static void AddViews(GameSetup game)
    {
        var models = game.Options.Design.BuildingGrounds.Select(ground => ground.ExpansionDefinition).SelectMany(
            definition => (string[])[definition.PurchasableSign, definition.RecommendedSign, definition.LockedSign]);
        // Grounds may share models, and each key is registered once.
        foreach (var model in models.Distinct()) game.View(model, () => CreateView(model));
    }

    protected override void Initialize()
    {
        foreach (var ground in Design.BuildingGrounds)
        {
            var shown = Get<IBuildingGroundService>().Shown(ground.Id);
            shown.Watch(Show);
            // The level can change whether the requirements are met, and the ground itself doesn't
            // change with it, so Watch alone would miss that.
            Events.AddListener<PlayerLevelChangedEvent>(_ => Show(shown.Current));
        }
    }

    static SceneObject CreateView(string model) => new()
    {
        Children = [new ModelObject { Key = model, Scale = new(Size) }],
        Components =
        [
            new BoxCollider { Layer = IslandLayers.Interactable, Center = new(0, .8f, 0), Size = new(2.4f, 2, 2) },
            new SceneObjectEntityLink(),
        ],
    };

    void Show(BuildingGround ground)
    {
        // An absent ground gets an empty list, so the loop below removes its signs.
        var forSale = ground.IsAbsent ? [] : ground.ForSale.ToList();
        // The dictionary holds the signs of all grounds, hence the test of the ground. Removing
        // during the enumeration is allowed in modern .NET, but adding isn't, so new signs are
        // made in a loop of their own.
        foreach (var (place, sign) in signs)
            if (place.Ground == ground.Type.Id && !forSale.Contains(place.ClientExpansionId))
            {
                sign.Destroy();
                signs.Remove(place);
            }

        var definition = ground.Type.ExpansionDefinition;
        // On a visited ground this is null, which equals no expansion, so no sign there stands
        // out.
        var recommended = ground.IsForeign ? null : ExpansionRecommendationFinder.Next(ground);
        // The requirements belong to whichever expansion is bought next, so all signs of the
        // ground are locked together. Without a next expansion the comparison of null with false
        // gives false.
        var isLocked = !ground.IsForeign && ground.NextExpansion?.Requirements.AreMet(Get<IPlayerFacts>()) == false;
        foreach (var expansion in forSale)
        {
            var place = new BuyableExpansionSignTag(ground.Type.Id, expansion);
            if (!signs.TryGetValue(place, out var sign))
                signs[place] = sign = CreatePurchasableSignEntity(ground, place);
            // Set for existing signs too, as a purchase or a new level can change which model
            // fits. Locked comes before recommended.
            sign.Set(new ViewAssetReference(isLocked ? definition.LockedSign
                : expansion == recommended ? definition.RecommendedSign
                : definition.PurchasableSign));
            // Both branches are needed, because a reused sign may still carry the tag from a
            // visit, or lack it.
            if (ground.IsForeign) sign.Set<IgnoreInteractionTag>();
            else sign.Remove<IgnoreInteractionTag>();
        }
    }

    Entity CreatePurchasableSignEntity(BuildingGround ground, BuyableExpansionSignTag place)
    {
        var middle = ground.MiddleOf(ground[place.ClientExpansionId]);
        var forward = Get<WorldCamera>().Forward;
        // Turns the sign about the vertical axis until its local Z points against the camera's
        // view, leaving out the camera's tilt. A forward of (-1, 0, 0) gives Atan2(1, 0), a
        // quarter turn. It is worked out once, when the sign is made.
        var facingCamera = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(-forward.X, -forward.Z));
        // The tap handler keeps just the ids of the place. The BuildingGround at hand is a
        // snapshot and may be outdated by the time of the tap.
        return Get<Engine.Entities.World>().Create()
            .Set(place)
            .Set(new WorldPosition(middle))
            .Set(SeamlessZoomInput.InPlace(middle, finalScale: 0)).Set<WorldScale>().Set<DisableOnZeroScaleTag>()
            .Set(new WorldRotation(facingCamera))
            .Set(new DisabledByType())
            .Set(new DisableOnTidewoodFlag(TidewoodFlag.EditMode | TidewoodFlag.PlacementMode))
            .Set(new OpenViewOnTap(_ => Get<IUiStackingService>()
                .AskAsync(new ExpansionContentViewController(place.Ground, place.ClientExpansionId))));
    }
}
