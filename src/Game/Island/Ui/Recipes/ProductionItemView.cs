/*
 * Shows one recipe as a card with its tooltip and, depending on the data, a lock or a number key.
 * What follows from the data is settled in the constructor; only the selection changes later, when
 * the list calls UpdateRecipeSelection on its cards. The list also supplies the action for a tap
 * and answers taps on locked cards. ProductionTimeText puts a time into words, here and for the
 * clock in the recipe menu.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.Steps;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>The card of something that a building can make, or could. The chosen one is orange.</summary>
sealed class ProductionItemView : PressArea
{
    public const float CardWidth = 132;
    const float HighlightScale = 1.2f, ScaleSeconds = .3f;

    static readonly PlateStyle Chosen = Plates.Button(Palette.Orange, 36);

    readonly IconView icon;

    /// <param name="number">The key that presses it.</param>
    public ProductionItemView(ProductionItemViewData data, int number)
    {
        Data = data;
        Width = CardWidth;
        MinHeight = 195;
        Padding = new(6, 21, 6, 15);
        TextStyle = TextStyles.Body with { Size = 25 };
        icon = new(data.Recipe.Icon, 90) { Tint = data.IsEnabled ? Tint.None : Tint.Grey };
        Add(new Column { Spacing = 3, Children = [icon, new Localizer { Shows = Note, Grow = 1, MaxLines = 2 }] });
        Add(new TooltipController(() => new RecipeTooltip(data)));
        Add(new UiElementRegisterer(UiElementType.RecipeScrollerItem) { Data = data });
        // A locked card ends here without animation, number or shortcut, but it can still be
        // tapped, and the list then shows why it is locked.
        if (!data.IsEnabled)
        {
            Sound = "blocked";
            icon.Add(new IconView("lock", 51) { Align = Align.End });
            return;
        }
        Add(new PlayTweenAnimationOnUiButtonClick(this, () =>
            Tween.PunchPosition(icon, new(0, -12, 0), .3f, swings: 2)));
        // Numbers start at 1 and the keys at index 0, so card 3 takes Choose[2]. Cards beyond the
        // last key get neither a number nor a shortcut.
        if (number > BuildingInput.Choose.Count) return;
        Add(new Label { Text = $"{number}", Style = TextStyles.Note, Align = Align.Start, Margin = new(9, -12) });
        Add(new Shortcut(BuildingInput.Choose[number - 1]));
    }

    public ProductionItemViewData Data { get; }

    public bool IsSelected { get; private set; }

    /// <summary>
    /// The first match wins: a locked recipe with both levels names the island level, and one with
    /// neither gets the general text.
    /// </summary>
    LocalizerParams Note => Data switch
    {
        { IsEnabled: true } => ProductionTimeText.Of(Data.Recipe.ProductionTime),
        { Recipe.Requirements.MinIslandLevel: { } level } =>
            LocalizerParams.CreateText("production.islandLevel", level),
        { Recipe.Requirements.MinPlayerLevel: { } level } => LocalizerParams.CreateText("production.level", level),
        _ => LocalizerParams.CreateText("production.later"),
    };

    public void UpdateRecipeSelection(bool isSelected)
    {
        IsSelected = isSelected;
        // An unselected card gets back the same style that the constructor gave it.
        TextStyle = isSelected ? TextStyles.On(Palette.Orange, 25) : TextStyles.Body with { Size = 25 };
        Tween.Scale(icon, isSelected ? HighlightScale : 1, ScaleSeconds, Ease.OutBack);
        // Look reads IsSelected, so the plate has to be painted again to change its colour.
        Repaint();
    }

    /// <summary>
    /// Locked comes before selected, so a locked card never turns orange.
    /// </summary>
    protected override Picture Look(int width, int height) =>
        new Plate(width, height, !Data.IsEnabled ? Plates.LockedCard : IsSelected ? Chosen : Plates.Card);
}

static class ProductionTimeText
{
    /// <summary>
    /// Only exactly 0 counts as instant; 1 second already goes through the duration format.
    /// </summary>
    public static LocalizerParams Of(long seconds) =>
        seconds == 0 ? LocalizerParams.CreateText("production.instant") : LocalizerParams.CreateDurationFixed(seconds);
}
