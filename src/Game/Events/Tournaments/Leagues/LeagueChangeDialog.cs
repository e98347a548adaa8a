/*
 * Tells the player that a tournament has moved them, or their guild, to another league. The dialog
 * puts a LeagueChangeWidget into its frame, takes the widget's title for the header and then has
 * ShowLeagueChange fill in texts, arrows and emblem. The sign of leagueChange steers it all: above
 * zero is a promotion, which also brings sound and confetti, and below zero a demotion.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Leagues;

/// <summary>After a tournament that has moved the player, or the guild, to another league.</summary>
sealed class LeagueChangeDialog(TournamentKind kind, int newLeague, int leagueChange) : View<bool>
{
    readonly Confetti confetti = new();

    protected override void OnCreated()
    {
        var widget = new LeagueChangeWidget(kind);
        Add(new DialogFrame
        {
            Width = 870, Icon = "trophy", Title = widget.Title,
            Children =
            [
                widget,
                new Button
                {
                    Label = new Localizer("league.onward"), Colors = Palette.Orange, MinWidth = 330,
                    AlignX = Align.Center, Action = () => Complete(true), Components = [Shortcut.MainButton()],
                },
            ],
        });
        Add(confetti);
        // The frame already holds the widget's title object, so the text set here appears in the
        // header.
        widget.ShowLeagueChange(newLeague, leagueChange);
        if (leagueChange > 0) InBackground(CheerAsync);
    }

    async Task CheerAsync()
    {
        // Sound and confetti wait for the dialog to be shown, or they could go off before there is
        // anything to see.
        await Shown;
        Get<IAudioService>().Play("level-up");
        await confetti.PopAsync();
    }
}

/// <summary>The new league between two arrows. Its title is for its owner to place.</summary>
sealed class LeagueChangeWidget : Column
{
    readonly TournamentKind kind;
    readonly LeagueEmblem emblem;
    readonly Localizer description = new() { Style = TextStyles.Heading };
    readonly TournamentPromotionDemotionDisplay left = new(96), right = new(96);

    public LeagueChangeWidget(TournamentKind kind)
    {
        this.kind = kind;
        // The emblem is to show the league passed to ShowLeagueChange, so it must not follow the
        // current one.
        emblem = new(kind, 255) { UseCurrentLeague = false };
        var row = new Row { Spacing = 36, Gather = Align.Center, Children = [left, emblem, right] };
        Spacing = 21;
        Children = [new Panel { Style = Plates.Stage, Padding = 27, Children = [row] }, description];
    }

    public Localizer Title { get; } = new();

    public void ShowLeagueChange(int newLeague, int leagueChange)
    {
        // Zero falls to the demoted texts too, but the widget is made inactive below in that case.
        var change = leagueChange > 0 ? "promoted" : "demoted";
        Title.Shows = LocalizerParams.CreateText($"league.{change}.title");
        // Cruise ship tournaments share the guild text: a rise there uses league.promoted.guild,
        // with the league's name as its parameter.
        description.Shows = LocalizerParams.CreateText(
            $"league.{change}.{(kind == TournamentKind.Player ? "player" : "guild")}",
            LeagueLabelConfig.NameOf(newLeague));
        // Both arrows get the same direction, as they only frame the emblem.
        foreach (var arrow in (TournamentPromotionDemotionDisplay[])[left, right])
            arrow.UpdateDisplay(PromotionTypes.Of(leagueChange));
        emblem.UpdateLeagueDisplay(newLeague);
        Active = leagueChange != 0;
    }
}
