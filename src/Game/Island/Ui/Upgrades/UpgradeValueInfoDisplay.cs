/*
 * Builds one comparison row from a single level effect change. ShowUpgradeValues sets the plate,
 * then adds the parts from left to right and leaves out those the change doesn't call for;
 * StyleOfNextValue picks the look of the last one. Parts are only added and never cleared, so a
 * display is to be filled once.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>One row of the comparison: icon, name, current value, arrow, next value.</summary>
sealed class UpgradeValueInfoDisplay : Panel
{
    static readonly PlateStyle RowPlate = Plates.Tray with { Colors = Palette.White.WithAlpha(150) };

    static readonly TextStyle
        EffectName = TextStyles.Body with { Align = TextAlign.Left },
        Improved = TextStyles.Tinted(Palette.Green);

    public void ShowUpgradeValues(BuildingLevelEffectChange change)
    {
        // Returns before the plate is set, so the panel stays without style, height and content.
        if (change.Type == BuildingLevelEffectChangeType.None)
        {
            Log.Error<UpgradeValueInfoDisplay>($"Building level effect change type {change.Type} is not implemented");
            return;
        }
        Style = RowPlate;
        MinHeight = 66;
        Padding = new(15, 0, 24, 0);
        var row = Add(new Row { Spacing = 12, AlignY = Align.Center });
        // The tooltip hangs on the icon, so an empty icon name leaves out both.
        if (change.Icon != "")
        {
            var icon = row.Add(new IconView(change.Icon, 51));
            var title = change.EffectNameLocaParams ?? LocalizerParams.CreateUnlocalizedPlainText("");
            icon.Add(new TooltipController(
                () => new TooltipTitleDescAndIcon(title, change.NextLevelLocaParams, change.Icon)));
        }
        // The name grows and so pushes the values to the right edge. A level change has no name,
        // and its values are gathered in the centre instead.
        if (change.Type == BuildingLevelEffectChangeType.LevelChange) row.Gather = Align.Center;
        else row.Add(new Localizer { Shows = change.EffectNameLocaParams, Style = EffectName, Grow = 1, MaxLines = 1 });

        var isReward = change.Type == BuildingLevelEffectChangeType.UpgradeReward;
        var currentStyle = isReward ? Improved : TextStyles.Number;
        row.Add(new Localizer { Shows = change.CurrentLevelLocaParams, Style = currentStyle });
        if (!change.IsChanged) return;
        // Without a current value there is nothing to point away from, so the next value stands
        // alone.
        if (change.CurrentLevelLocaParams is not null) row.Add(new SignView(SignShape.Right, Palette.Groove));
        row.Add(new Localizer { Shows = change.NextLevelLocaParams, Style = StyleOfNextValue(change) });
    }

    /// <summary>The typeface has one weight, so a thin rim in the text's own colour makes it bold.</summary>
    static TextStyle StyleOfNextValue(BuildingLevelEffectChange change)
    {
        var style = change.IsImproved ? Improved : TextStyles.Number;
        // A negative next value gets no rim: an improved 12 is green and bold, an improved -1 only
        // green.
        return change.NextLevelValue < 0 ? style : style with { Outline = .8f, OutlineColor = style.Color.Top };
    }
}
