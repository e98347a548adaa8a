using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Ground;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>The islands as they are now and all fishing grounds, with pins where a fish was found.</summary>
sealed class FishLocationsArchipelagoMap : UiNode
{
    const float Side = 645, PinSize = 57, TilesAround = 12, NameWidth = 210, NameHeight = 36;

    /// <summary>What is lost is smaller than a pixel of the map.</summary>
    const int DetailLevel = 3;

    PreparedPicture? islands;

    public FishLocationsArchipelagoMap() => (Width, Height) = (Side, Side);

    public void ShowPins(IReadOnlySet<int> found, EncyclopediaInfo info)
    {
        DestroyChildren();
        var toMap = Frame().ToMap(Side);
        AddNames(toMap);
        foreach (var (point, _) in info.SpawningPoints.Where(place => found.Contains(place.SpawningPoint.Id.Value)))
        {
            var middle = Vector2.Transform(point.Position.ToVector2(), toMap);
            var size = PinSize * info.GetSpawnPointScale(point.Id.Value);
            Add(new Panel
            {
                Style = new(Palette.Cream, Plates.Round), Width = size, Height = size, Align = Align.Start,
                Margin = new(middle.X - size / 2, middle.Y - size / 2, 0, 0),
                Children = [new IconView(info.Fish.Icon, size * .85f)],
            });
        }
    }

    /// <summary>Of all islands that rise from the water and whose middle is on the map.</summary>
    void AddNames(Matrix3x2 toMap)
    {
        var design = Get<IBalancingDataService>().Current;
        foreach (var ground in design.BuildingGrounds)
        {
            var center = ground.Layout.GetCenterPosition();
            var middle = Vector2.Transform(new(center.X, center.Z), toMap);
            if (!new Rect(Vector2.Zero, new(Side)).Contains(middle) || Get<ISeaService>().DistanceToShore(center) >= 0)
                continue;
            Add(new UiNode
            {
                Width = NameWidth, Height = NameHeight, Align = Align.Start,
                Margin = new(
                    Math.Clamp(middle.X - NameWidth / 2, 0, Side - NameWidth), middle.Y - NameHeight / 2, 0, 0),
                Children =
                [
                    new Localizer
                    {
                        Shows = LocalizerParams.CreateText(design.NameKey(ground)), MaxLines = 1,
                        Style = TextStyles.On(Palette.Green, 27),
                    },
                ],
            });
        }
    }

    /// <summary>Open sea at first: painting the islands takes longer than a frame may.</summary>
    protected override Picture Look(int width, int height)
    {
        if (islands is { } painted && (painted.Width, painted.Height) == (width, height)) return painted;
        var map = new ArchipelagoPicture(width, height, Frame(), Land(), Get<ISeaService>()) { Unit = width / Side };
        Guard.InBackground(async () =>
        {
            islands = await Stage.Loop.Outside(Task.Run(() => new PreparedPicture(map)));
            Repaint();
        });
        return new Plate(width, height, Plates.Stage with { Colors = ArchipelagoPicture.OpenSea });
    }

    /// <summary>All that stands still on the islands.</summary>
    Model Land()
    {
        var land = new VertexList();
        var detail = new LevelOfDetail(DetailLevel, Frame().Forward, SideSine: 0);
        var scenery = Get<Scenery>();
        scenery.Update(); // for what has come since the last frame
        foreach (var region in scenery.Regions)
            if (!region.IsDetail) region.MergeInto(land, detail);
        return new(land.Vertices);
    }

    /// <summary>Turned as the camera sees the islands, and so that all fishing grounds fit.</summary>
    MapFrame Frame() => MapFrame.Around(
        Get<IBalancingDataService>().Current.FishingSpawnPoints.Select(point => point.Position.ToVector3()),
        Get<WorldCamera>().Forward, TilesAround);
}
