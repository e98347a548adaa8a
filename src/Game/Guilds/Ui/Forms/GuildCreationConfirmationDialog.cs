/*
 * Asks for the last word before a guild is founded, showing the emblem, flag and name that the
 * caller passes in. The dialog sends nothing itself: its button completes the view with true, and
 * the caller awaits that result and founds the guild. The cost button defined here serves both the
 * form, where it only leads to this question, and the dialog, where it confirms the spending.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Countries;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Guilds.Emblems;
using Kestrel.Tidewood.Game.Ui.Localization;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Forms;

/// <summary>Shows the guild as it will be, and what founding it costs.</summary>
sealed class GuildCreationConfirmationDialog : View<bool>
{
    public GuildCreationConfirmationDialog(string name, GuildSettings settings)
    {
        var emblem = new CustomizableEmblem(255);
        emblem.Setup(settings.Emblem);
        var flag = new CountryFlagLoader { ShouldDisableWhenUnavailable = true };
        flag.SetFlag(settings.CountryCode);
        Add(new DialogFrame
        {
            Width = 840, Title = new Localizer("guildForm.confirm.title"),
            Children =
            [
                emblem,
                new Row
                {
                    Spacing = 18, Gather = Align.Center,
                    Children = [flag, new Label { Text = name, Style = TextStyles.Heading with { Size = 42 } }],
                },
                new Localizer("guildForm.confirm.text") { Style = TextStyles.Soft, Margin = new(45, 0) },
                new GuildCostButton { AlignX = Align.Center, Action = () => Complete(true) },
            ],
        });
    }
}

/// <summary>Shows the first of what founding a guild costs.</summary>
sealed class GuildCostButton : CostButton
{
    public GuildCostButton() => MinWidth = 360;

    public bool LeadsToQuestion { get; init; }

    /// <summary>
    /// In the form a press only opens the question, so the button mustn't count as spending there;
    /// in the dialog it does.
    /// </summary>
    protected override bool SpendsAtOnce => !LeadsToQuestion;

    /// <summary>
    /// Take(1) limits the display only and also copes with an empty cost list. What can be paid is
    /// checked elsewhere against the whole cost.
    /// </summary>
    protected override void OnCreated() =>
        SetCostDisplay(CreateText("guildForm.create"), [.. Get<IBalancingDataService>().Current.Guild.Cost.Take(1)]);
}
