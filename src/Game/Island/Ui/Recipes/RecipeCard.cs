/*
 * Draws one recipe offer as a card that can be pressed, also with a number key. The constructor
 * builds the fixed content from the offer. Afterwards only the choice changes, through IsChosen,
 * which the chooser sets on its cards so that one is marked. Look picks the plate from the lock
 * and the choice.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>Something that a building can make, or could. The chosen one is orange.</summary>
sealed class RecipeCard : PressArea
{
    static readonly PlateStyle Chosen = Plates.Button(Palette.Orange, 36);

    /// <param name="number">The key that presses it.</param>
    public RecipeCard(RecipeOffer offer, int number)
    {
        // Comes first because IsLocked reads Offer, and the lines below depend on IsLocked.
        Offer = offer;
        (Width, Height, Padding) = (132, 183, new(9, 12, 9, 15));
        var icon = new IconView(offer.Recipe.Icon, 99) { Tint = IsLocked ? Tint.Grey : Tint.None };
        var note = offer.Obstacle?.Label ?? LocalizerParams.CreateDurationFixed(offer.Recipe.ProductionTime);
        Add(new Column { Spacing = 3, Children = [icon, new Localizer { Shows = note, Grow = 1, MaxLines = 1 }] });
        Add(new TooltipController(() => new RecipeTooltip(offer.Recipe)));
        if (IsLocked) icon.Add(new IconView("lock", 51) { Align = Align.End, AlignY = Align.End });
        else if (number <= BuildingInput.Choose.Count)
        {
            // Number 1 takes the first key, Choose[0]. Locked cards and those past the last key
            // get neither label nor shortcut.
            Add(new Label { Text = $"{number}", Style = TextStyles.Small, Align = Align.Start, Margin = new(6, 0) });
            Add(new Shortcut(BuildingInput.Choose[number - 1]));
        }
    }

    public RecipeOffer Offer { get; }

    public bool IsChosen
    {
        get;
        set
        {
            field = value;
            TextStyle = value ? TextStyles.On(Palette.Orange, 25) : TextStyles.Body with { Size = 25 };
            Repaint();
        }
    }

    bool IsLocked => Offer.Obstacle is not null;

    /// <summary>
    /// The lock outranks the choice, so a locked card keeps its own plate.
    /// </summary>
    protected override Picture Look(int width, int height) =>
        new Plate(width, height, IsLocked ? Plates.LockedCard : IsChosen ? Chosen : Plates.Card);
}
