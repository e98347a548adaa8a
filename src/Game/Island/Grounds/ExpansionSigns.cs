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
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>Puts a sign on each piece of land that the player can buy.</summary>
sealed class ExpansionSigns : GameService
{
    public const string Template = "island/for-sale";

    const float Size = 1.7f;

    readonly Dictionary<(Id<BuildingGroundType> Ground, int Expansion), Entity> signs = [];

    public static SceneObject CreateView()
    {
        var board = new ModelObject { Key = "sign/for-sale", Scale = new(Size) };
        var touchable = new BoxCollider
        {
            Layer = IslandLayers.Interactable, Center = new(0, .7f, 0), Size = new(1.8f, 1.9f, 1.2f),
        };
        return new() { Children = [board], Components = [touchable, new SceneObjectEntityLink()] };
    }

    protected override void Initialize() =>
        Events.AddListener<BuildingGroundDataUpdatedEvent>(update => Show(update.Ground));

    void Show(BuildingGround ground)
    {
        var wanted = ground.ForSale.Select(expansion => (ground.Type.Id, expansion)).ToHashSet();
        foreach (var (place, sign) in signs)
            if (place.Ground == ground.Type.Id && !wanted.Contains(place))
            {
                sign.Destroy();
                signs.Remove(place);
            }
        foreach (var place in wanted)
            if (!signs.ContainsKey(place)) signs[place] = Put(ground, place.expansion);
    }

    Entity Put(BuildingGround ground, int expansion)
    {
        var forward = Get<WorldCamera>().Forward;
        var turned = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(-forward.X, -forward.Z));
        return Get<Engine.Entities.World>().Create()
            .Set(new WorldPosition(PlaceFor(ground, expansion))).Set(new WorldRotation(turned))
            .Set(new ViewAssetReference(Template)).Set(new DisabledByType())
            .Set(new DisableOnTidewoodFlag(TidewoodFlag.Visiting | TidewoodFlag.EditMode | TidewoodFlag.PlacementMode))
            .Set(new OpenViewOnTap(_ =>
                Get<IUiStackingService>().AskAsync(new ExpansionDialog(ground.Type.Id, expansion))));
    }

    /// <summary>Among the bushes at the edge of the player's own land.</summary>
    static Vector3 PlaceFor(BuildingGround ground, int expansion)
    {
        var middle = ground.MiddleOf(ground[expansion]);
        var neighbour = ground.Layout.NeighboursOf(expansion).First(ground.Unlocked.Contains);
        return Vector3.Lerp(middle, ground.MiddleOf(ground[neighbour]), .44f);
    }
}
