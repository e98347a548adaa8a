/*
 * Registers the figure library and, from it, a model for each figure, a head icon for each
 * character and three scenes that show the cast side by side. The library comes first, because the
 * models and icons are made from its figures and each CharacterInstance in the scenes asks for it
 * as a service.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Characters.Figures;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Quests.Characters;

/// <summary>The people of the story, as figures, pictures and icons.</summary>
sealed class CharactersFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var figures = game.Service(new FigureLibrary());
        foreach (var (key, figure) in figures.All) game.Model(key, figure.Stand);

        var cast = game.Options.Design.Characters;
        // The head is painted at whatever size the icon is asked for.
        foreach (var character in cast)
            game.Get<Portraits>().AddPaintedIcon(character.Name, size => PaintHead(figures.Of(character.Id), size));
        game.Get<Portraits>().AddPaintedIcon("friends", size => PaintPair(
            PaintHead(figures.Of(Character.Bram), size), PaintHead(figures.Of(Character.Pim), size)));

        // Greeting has no picture: CharacterInstance would log an error and show the default
        // instead.
        CharacterEmotion[] emotions = [.. Enum.GetValues<CharacterEmotion>().Except([CharacterEmotion.Greeting])];
        game.Scene("characters/faces", () => Sheet(new(168), CharacterAppearanceType.Portrait, emotions));
        game.Scene("characters/round", () => Sheet(new(168), CharacterAppearanceType.PortraitRounded, emotions));
        // 188 by 282 is the 2 : 3 of a whole figure; the two sheets above are square.
        game.Scene("characters/figures", () => Sheet(new(188, 282), CharacterAppearanceType.FullBody,
            CharacterEmotion.Default, CharacterEmotion.Happy, CharacterEmotion.Thinking));

        // Emotion is the outer loop, so with one column per character each row shows the whole
        // cast in one emotion.
        UiNode Sheet(Vector2 size, CharacterAppearanceType type, params CharacterEmotion[] rows) => new Grid
        {
            Columns = cast.Count, Align = Align.Center, Spacing = new(12, 3),
            Children =
            [
                .. from emotion in rows
                from character in cast
                select new CharacterInstance(character.Id, type, emotion) { Width = size.X, Height = size.Y },
            ],
        };
    }

    static SKImage PaintHead(Figure figure, int size)
    {
        var head = figure.Head(CharacterEmotion.Default);
        var outline = ModelRasterizer.Outline(head, Quaternion.Identity);
        // The longer side of the outline gives the square, so the head isn't stretched: an outline
        // of 2 by 3 is painted in 3 by 3, with .5 free at the left and right.
        var square = new Vector2(MathF.Max(outline.Width, outline.Height));
        return ModelRasterizer.Paint(head, Quaternion.Identity, new(outline.Center - square / 2, square), size, size);
    }

    /// <summary>The second stands in front.</summary>
    static SKImage PaintPair(SKImage first, SKImage second)
    {
        const float share = .64f;
        var (size, head) = (first.Width, first.Width * share);
        using var surface = SKSurface.Create(first.Info);
        var smooth = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        // At size 100 both heads are 64 wide: the first covers x 0 to 64 and y 8 to 72, the second
        // x 36 to 100 and y 28 to 92. The one drawn later covers the overlap.
        surface.Canvas.DrawImage(first, SKRect.Create(0, size * .08f, head, head), smooth);
        surface.Canvas.DrawImage(second, SKRect.Create(size - head, size * .28f, head, head), smooth);
        return surface.Snapshot();
    }
}
