/*
 * Lays out one fish in large: its picture on a stage, below it the name, then rarity and weight
 * side by side, then the description. The constructor hands the four text parts to the
 * FishableDisplay as components and also places them in its own column, so a single Display.Setup
 * fills or clears them together with the picture. The owner has to make that call, and only once
 * the showcase is on the stage.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;

namespace Kestrel.Tidewood.Game.Fishing.Storage;

/// <summary>A fish in large, with all that there is to say about it.</summary>
sealed class FishShowcase : Column
{
    readonly SunRays rays = new(520) { Align = Align.Center, Active = false };

    public FishShowcase()
    {
        var name = new FishableNameDisplay { TextStyle = TextStyles.Heading with { Size = 44 } };
        var rarity = new FishableRarityDisplay();
        var weight = new FishableWeightDisplay { TextStyle = TextStyles.Number, AlignY = Align.Center };
        var description = new FishableDescriptionDisplay { TextStyle = TextStyles.Soft, Margin = new(30, 0) };
        Display = new(330, name, rarity, weight, description);
        Width = 720;
        Spacing = 12;
        Children =
        [
            new Panel { Style = Plates.Stage, Height = 360, Padding = 15, Clips = true, Children = [rays, Display] },
            name,
            new Row { Gather = Align.Center, Spacing = 24, Children = [rarity, weight] },
            description,
        ];
    }

    public FishableDisplay Display { get; }

    /// <summary>
    /// Without this the rays stay inactive, as for a fish that is merely looked up in the hold.
    /// </summary>
    public bool Shines { init => rays.Active = value; }

    /// <summary>The fish wriggles once.</summary>
    public void Celebrate() => Tween.PunchScale(Display, new(.18f), .5f);
}
