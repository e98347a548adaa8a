/*
 * Presents tournament rewards in two views, both filled through ShowRewards. The first is a
 * complete dialog with a text, the gained items and a button that ends it. The second is only the
 * frame for a celebration that others run, so it has no button of its own. ShowRewards of the
 * first touches only views that exist from construction, so it can run before OnCreated places
 * them.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Rewards;

/// <summary>Gifts from a tournament's bar. The words grow warmer with each threshold.</summary>
sealed class TournamentThresholdRewardDialog(TournamentKind kind) : GiftDialog
{
    const int Descriptions = 5;

    readonly Localizer description = new() { Style = TextStyles.Heading, MaxWidth = 780 };
    readonly Panel tray = new() { Style = Plates.Tray, Padding = 21 };

    public void ShowRewards(IEnumerable<ItemParam> rewards, int highestRewardIndex)
    {
        // Indexes 0 to 4 give the texts 1 to 5. Anything else, negative numbers included, gets
        // text 5, so the key stays within the five.
        var number = highestRewardIndex is >= 0 and < Descriptions ? highestRewardIndex + 1 : Descriptions;
        description.Shows = LocalizerParams.CreateText($"tournament.threshold.{number}");
        ItemTransaction[] gains = [.. rewards.Select(reward => reward.ToItemTransaction())];
        // The display is built for a given number of gains, so a second call replaces it instead
        // of filling it again.
        tray.DestroyChildren();
        tray.Add(new RewardDisplay(gains.Length, size: 120) { Rewards = gains });
    }

    protected override void OnCreated()
    {
        var type = Stage.Tools.TournamentOf(kind).TournamentBalancingAsset;
        Add(new DialogFrame
        {
            MinWidth = 870, Icon = type.Icon, Title = new Localizer(type.NameKey()),
            Children =
            [
                new IconView(TournamentModels.OpenedGift, 210),
                description,
                tray,
                new Button
                {
                    Label = new Localizer("celebration.collect"), Colors = Palette.Green, MinWidth = 330,
                    AlignX = Align.Center, Action = () => Complete(true), Components = [Shortcut.MainButton()],
                },
            ],
        });
        Get<IAudioService>().Play("bonus");
    }
}

/// <summary>Frames the celebration of a tournament's prizes: place and league above it, all prizes below.</summary>
sealed class TournamentRankingRewardDialog : UiNode
{
    const float BelowCounters = 72;

    readonly TournamentKind kind;
    readonly Localizer place = new() { Style = TextStyles.On(Palette.Orange, 60), MaxLines = 1 };
    readonly RewardDisplay prizes = new(size: 84) { AlignY = Align.End };

    /// <summary>
    /// The caption takes its name from league and its icon from trophy without comparing them, so
    /// the caller must pass a matching pair.
    /// </summary>
    public TournamentRankingRewardDialog(TournamentKind kind, int league, string trophy)
    {
        this.kind = kind;
        var leagueName = new Caption
        {
            Icon = trophy, IconSize = 72,
            Label = new Localizer { Shows = LeagueLabelConfig.NameOf(league), Style = TextStyles.On(Palette.Blue, 39) },
        };
        Padding = 36;
        Children =
        [
            new Column { AlignY = Align.Start, Margin = new(0, BelowCounters, 0, 0), Children = [place, leagueName] },
            prizes,
        ];
    }

    public void ShowRewards(IEnumerable<ItemParam> rewards, int rank)
    {
        prizes.ShowRewards(rewards);
        UpdateText(rank);
    }

    /// <summary>
    /// Rank 1 in the player series gives tournament.won.player, rank 4 in any other series
    /// tournament.placed.guild. The rank goes along as the text's parameter in both cases.
    /// </summary>
    public void UpdateText(int rank) => place.Shows = LocalizerParams.CreateText(
        $"tournament.{(rank == 1 ? "won" : "placed")}.{(kind == TournamentKind.Player ? "player" : "guild")}", rank);
}
