/*
 * Draws a row of the happiness dialog, for an island or for the total. The constructor builds the
 * nodes once; SetData then sets all that depends on the row, whether called through Fill or
 * directly by the dialog. The presence of an island icon decides if the right side speaks of costs
 * or of tournament points.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.HappinessBonuses;

/// <summary>Island and happiness on the left, and what follows from it on the right.</summary>
sealed class HappinessBonusesItemView : ListCell<HappinessBonusesItemData>
{
    /// <summary>
    /// The dialog computes the height of its list from this, so it has to match the real height of
    /// a row.
    /// </summary>
    public const float RowHeight = 108;

    static readonly TextStyle
        Neutral = TextStyles.Number with { Size = 34 },
        Highlighted = Neutral with { Color = Palette.Orange.Bottom },
        Left = TextStyles.Body with { Align = TextAlign.Left };

    readonly Panel plate = new() { Padding = new(24, 9) };
    readonly IconView island = new(size: 72), face = new(size: 66), subject = new(size: 54);
    readonly Localizer name = new() { Grow = 1, Style = Left, MaxLines = 1 }, happiness = new() { Width = 108 };
    readonly Localizer what = new() { Style = TextStyles.Small, Width = 156 }, bonus = new() { Width = 126 };
    readonly UiNode arrow = new() { Width = 48 }, indicator = new() { Width = 42 };
    readonly Row bonusContent;

    public HappinessBonusesItemView()
    {
        Height = RowHeight;
        bonusContent = new() { Spacing = 12, Children = [arrow, subject, what, bonus, indicator] };
        plate.Add(new Row { Spacing = 12, Children = [island, name, face, happiness, bonusContent] });
        Children = [plate];
    }

    public void SetData(HappinessBonusesItemData row)
    {
        plate.Style = row.IsHighlighted ? Plates.ChosenCard : Plates.Card;
        // Must be set before the lines below, which read island.Active to tell an island from the
        // total.
        island.Active = row.IslandIcon is not null;
        island.Icon = row.IslandIcon ?? "";
        name.Shows = row.Name;
        face.Icon = HappinessBonusesItemData.Icons.GetSceneObjectReference(row.Happiness);
        happiness.Shows = row.HappinessText;
        happiness.Style = row.IsHighlighted ? Highlighted : Neutral;

        // Out of sight it keeps its room, so that the columns of all rows line up.
        bonusContent.Opacity = row.HasBonusContent ? 1 : 0;
        subject.Icon = island.Active ? "coin" : "trophy";
        what.Shows = LocalizerParams.CreateText(island.Active ? "happiness.costs" : "happiness.points");
        bonus.Shows = row.Bonus;
        // Blue reaches the indicator only where the tone is 0 but the indicator isn't, as with a
        // saving of 0.4.
        var colors = row.BonusTone > 0 ? Palette.Green : row.BonusTone < 0 ? Palette.Red : Palette.Blue;
        bonus.Style = row.BonusTone == 0 ? Neutral : TextStyles.Tinted(colors, 34);
        // A row can be filled again, so the old sign has to go first, or signs would pile up.
        arrow.DestroyChildren();
        arrow.Add(new SignView(SignShape.Right, row.IsHighlighted ? Palette.Orange : Palette.Blue, 42));
        indicator.DestroyChildren();
        // Costs fall where the player is better off, and points rise.
        var rises = row.IncreaseIndicator > 0 == island.Active;
        // For an island, 1 means higher costs and gives Rise, and -1 gives Fall. For the total, 1
        // means fewer points, so the comparison turns round: 1 gives Fall and -1 gives Rise. At 0
        // the direction is ignored.
        indicator.Add<UiNode>(row.IncreaseIndicator == 0
            ? new Label { Text = "=", Style = Neutral }
            : new SignView(rises ? SignShape.Rise : SignShape.Fall, colors, 42));
    }

    protected override void Fill(HappinessBonusesItemData item) => SetData(item);
}
