using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Ground;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>A chart of all fishing grounds, turned as the camera sees them, with pins where a fish was found.</summary>
sealed class FishLocationsArchipelagoMap : UiNode
{
    const float Side = 645, PinSize = 57, TilesAround = 14, NameWidth = 210, NameHeight = 36;

    public FishLocationsArchipelagoMap() => (Width, Height) = (Side, Side);

    public void ShowPins(IReadOnlySet<int> found, EncyclopediaInfo info)
    {
        DestroyChildren();
        var toMap = Framing();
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

    protected override Picture Look(int width, int height)
    {
        Matrix3x2.Invert(Framing(), out var toWorld);
        return new Chart(width, height, Get<ISeaService>(), toWorld);
    }

    /// <summary>From x and z of the world to the map, so that all spawn points fit.</summary>
    Matrix3x2 Framing()
    {
        var places = Get<IBalancingDataService>().Current.FishingSpawnPoints.Select(at => at.Position.ToVector2());
        var forward = Get<WorldCamera>().Forward;
        var turn = Matrix3x2.CreateRotation(MathF.Atan2(-forward.X, -forward.Z));
        var turned = places.DefaultIfEmpty().Select(place => Vector2.Transform(place, turn)).ToList();
        var (min, max) = (turned.Aggregate(Vector2.Min), turned.Aggregate(Vector2.Max));
        var tiles = Math.Max(max.X - min.X, max.Y - min.Y) + 2 * TilesAround;
        return turn * Matrix3x2.CreateTranslation(-(min + max) / 2) * Matrix3x2.CreateScale(Side / tiles)
            * Matrix3x2.CreateTranslation(new(Side / 2));
    }

    sealed record Chart(int Width, int Height, ISeaService Sea, Matrix3x2 ToWorld) : Picture(Width, Height)
    {
        const int Pixels = 430;
        const float Beach = 2.2f, Shallows = 7, Hills = 18;

        public override void Paint(Painter painter)
        {
            var colors = new SKColor[Pixels * Pixels];
            for (var i = 0; i < colors.Length; i++)
            {
                var place = Vector2.Transform(new Vector2(i % Pixels, i / Pixels) * Side / Pixels, ToWorld);
                colors[i] = ColorAt(Sea.DistanceToShore(new(place.X, 0, place.Y)));
            }
            using var bitmap = new SKBitmap(Pixels, Pixels) { Pixels = colors };
            using var image = SKImage.FromBitmap(bitmap);
            using var frame = new SKRoundRect(painter.Box, Plates.Stage.Radius);
            painter.Canvas.ClipRoundRect(frame, antialias: true);
            painter.Canvas.DrawImage(image, painter.Box, new SKSamplingOptions(SKFilterMode.Linear));
        }

        /// <summary>Grass, sand, shallows and open sea, with soft edges between them.</summary>
        static SKColor ColorAt(float toShore)
        {
            var grass = Mix(Palette.Green.Top, Palette.Green.Bottom, -toShore / Hills);
            var land = Mix(grass, Palette.Cream.Bottom, (toShore + Beach) * 3);
            return Mix(land, Mix(Palette.Sea.Top, Palette.Blue.Bottom, toShore / Shallows), toShore * 3);
        }

        static SKColor Mix(SKColor from, SKColor to, float share)
        {
            byte Channel(byte one, byte other) => (byte)float.Lerp(one, other, Math.Clamp(share, 0, 1));
            return new(Channel(from.Red, to.Red), Channel(from.Green, to.Green), Channel(from.Blue, to.Blue));
        }
    }
}
