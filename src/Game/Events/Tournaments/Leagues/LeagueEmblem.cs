using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Leagues;

/// <summary>A league's trophy above its name. That of the player's own league opens the overview.</summary>
public sealed class LeagueEmblem : PressArea
{
    internal static readonly Gradient[] TierColors = [Palette.Wood, Palette.Blue, Palette.Violet];

    readonly TournamentKind kind;
    readonly LeagueTrophyLoader trophy;
    readonly Localizer name = new() { MaxLines = 1, AlignY = Align.Center };
    readonly Panel nameBackground;
    int displayedLeague;

    /// <param name="size">Of the trophy. The name is half as wide again.</param>
    public LeagueEmblem(TournamentKind kind, float size = 180)
    {
        this.kind = kind;
        trophy = new(kind, size);
        nameBackground = new()
        {
            Width = size * 1.6f, Height = size * .32f, Padding = new(size * .08f, 0), BlocksPointer = false,
            Children = [name],
        };
        Align = Align.Center;
        Add(new Column { Children = [trophy, nameBackground] });
        ActionAsync = () => ShowLeaguesDialogAsync(displayedLeague, SubLeagueAmount);
    }

    /// <summary>Without it, it shows only the league that it is given, and can't be pressed.</summary>
    public bool UseCurrentLeague { get; init => Interactable = field = value; } = true;

    int SubLeagueAmount => Stage.Tools.TournamentOf(kind).Tournament.SubLeagueAmount;

    /// <summary>Whoever has no league yet will begin in the first.</summary>
    public void UpdateWithCurrentLeague() =>
        UpdateLeagueDisplay(Math.Max(1, Stage.Tools.TournamentOf(kind).LeagueLevel));

    /// <summary>The emblem must be on the stage.</summary>
    public void UpdateLeagueDisplay(int league)
    {
        displayedLeague = league;
        UpdateTrophy(league, SubLeagueAmount);
        name.Shows = LeagueLabelConfig.NameOf(league);
        var colors = NameColors(league);
        name.Style = TextStyles.On(colors, nameBackground.Height!.Value * .5f);
        nameBackground.Style = Plates.Button(colors);
    }

    public void UpdateTrophy(int league, int subLeagueAmount) => trophy.UpdateTrophy(league, subLeagueAmount);

    public async Task ShowLeaguesDialogAsync(int league, int subLeagueAmount)
    {
        await using var dialog = Get<IUiStackingService>().Open(new LeaguesDialog(kind));
        dialog.Instance.UpdateLeagueDisplay(league, subLeagueAmount);
        await dialog.Instance.Ended;
    }

    protected override void OnEnabled()
    {
        if (UseCurrentLeague) UpdateWithCurrentLeague();
    }

    Gradient NameColors(int league)
    {
        var tier = TournamentType.TierOf(league, SubLeagueAmount);
        if (tier >= 0 && tier < TierColors.Length) return TierColors[tier];
        Log.Error<LeagueEmblem>($"Could not find league name background sprite for league {league}");
        return TierColors[0];
    }
}
