/*
 * Shows one building model, centred and shrunk by the padding that the balancing data gives for
 * its type. The public methods all end in Show, which remembers the building and looks up model
 * and padding only while the node is enabled.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>A building's model in the interface, as large as fits.</summary>
public sealed class BuildingModelLoader : UiNode
{
    readonly ModelView view = new();
    Building? shown;
    Vector2 relativePadding;

    public BuildingModelLoader() => Children = [view];

    /// <summary>With the skin that it wears.</summary>
    public void LoadBuildingModel(Entity building) => Show(building.TryGet<Building>(out var known) ? known : null);

    /// <summary>A skin that this level doesn't offer gives its own look.</summary>
    public void LoadBuildingModel(BuildingType building, Id<SkinType> skin = default) =>
        Show(new(0, building, default, skin));

    public void Clear() => Show(null);

    /// <summary>
    /// Catches up on what was asked for while the node was disabled.
    /// </summary>
    protected override void OnEnabled() => Show(shown);

    protected override void ArrangeContent(Rect content)
    {
        // The padding is a share of the whole size, not of each side: 0.2 across a width of 300
        // leaves 240, with 30 free at either side.
        var room = content.Size * (Vector2.One - relativePadding);
        base.ArrangeContent(new(content.Center - room / 2, room));
    }

    void Show(Building? building)
    {
        shown = building;
        // The services are asked only once enabled; until then, remembering the building is
        // enough.
        if (!IsEnabled) return;
        var model = "";
        if (building is { } known) Get<IBuildingSkinsService>().TryGetEquippedSkin(known, out _, out model);
        view.Model = model;
        Set(ref relativePadding, building is { Type: var type } ? PaddingOf(type) : default);
    }

    Vector2 PaddingOf(BuildingType type)
    {
        var padding = Get<IBalancingDataService>().Current.UiPaddingOf(type);
        return new((float)padding.X, (float)padding.Y);
    }
}
