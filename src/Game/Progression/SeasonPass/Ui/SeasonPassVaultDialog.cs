using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Rewards;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;

/// <summary>What the vault of a season that has ended holds.</summary>
sealed class SeasonPassVaultDialog : GiftDialog
{
    /// <summary>Further rewards are claimed without being shown.</summary>
    const int Places = 5;

    public SeasonPassVaultDialog(SeasonFestivalType? season, int vaultLevel, IReadOnlyList<ItemTransaction> rewards) =>
        Add(new DialogFrame
        {
            Icon = "key", Title = new Localizer("season.vault.title"), Width = 900,
            Children =
            [
                new SeasonBackdrop(season?.Look.PremiumBackground ?? new())
                {
                    Height = 390, Padding = 21,
                    Children =
                    [
                        new SunRays(390) { Align = Align.Center },
                        new ModelView(SeasonPassSafeCellView.OpenModel) { Margin = new(0, 0, 0, 48) },
                        new Localizer("season.vault.level", vaultLevel)
                        {
                            Style = TextStyles.On(Palette.Violet, 45), AlignY = Align.End,
                        },
                    ],
                },
                new Localizer("season.vault.opened"),
                new Panel
                {
                    Style = Plates.Tray, Padding = 18,
                    Children = [new RewardDisplay(Places, 108) { Rewards = [.. rewards.Take(Places)] }],
                },
                new Button
                {
                    Label = new Localizer("season.collect"), Colors = Palette.Green, MinWidth = 300,
                    AlignX = Align.Center, Action = () => Complete(true),
                },
            ],
        });
}
