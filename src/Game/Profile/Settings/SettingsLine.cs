/*
 * Lays out one line of settings as a row. The caption with icon and name grows into the free
 * width, and so pushes the control that the caller brings to the right end.
 */
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Settings;

/// <summary>What is set on the left, and the control that sets it on the right.</summary>
sealed class SettingsLine : Row
{
    /// <summary>
    /// A copy made by "with", so aligning it left doesn't change TextStyles.Body for others.
    /// </summary>
    static readonly TextStyle NameStyle = TextStyles.Body with { Align = TextAlign.Left };

    public SettingsLine(string icon, string nameKey, UiNode control)
    {
        Height = 72;
        Padding = new(21, 0);
        Spacing = 18;
        Children =
        [
            new Caption
            {
                Icon = icon, IconSize = 54, Label = new Localizer(nameKey) { Style = NameStyle },
                Gather = Align.Start, Grow = 1,
            },
            control,
        ];
    }
}
