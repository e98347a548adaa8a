/*
 * Shows one account as a card with its title, picture, name, level, experience, two currencies,
 * last login and a button that runs the given action. OnCreated builds it from the lookup response
 * and the current balancing data. Amounts go through Held, which finds them in the account's item
 * list, so experience is read in the same way as currency.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>The card of one account: enough to tell it from another.</summary>
sealed class AccountSaveEntry(string titleKey, LookupResponse account, Action choose) : Panel
{
    /// <summary>
    /// Created with the card, before OnCreated places it, so an owner can reach the button early.
    /// </summary>
    public Button ChooseButton { get; } = new()
    {
        Label = new Localizer("account.select.choose"), Colors = Palette.Orange, Action = choose,
    };

    /// <summary>
    /// Replaces only the picture and the frame; whatever else the data holds stays as in
    /// DefaultPlayer.
    /// </summary>
    public static CustomizableProfilePictureData PictureOf(PlayerSummary player) =>
        CustomizableProfilePictureData.DefaultPlayer with
        {
            ProfilePictureId = player.ProfilePictureId, ProfileFrameId = player.ProfileFrameId,
        };

    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        // A response without a player still gives a card, filled from an empty summary.
        var player = account.Player ?? new();
        var picture = new CustomizableProfilePicture(150);
        picture.Setup(PictureOf(player));

        var experience = Held(design.Constants.Experience).Amount;
        // Without experience the bar stays at 0 and LevelProgress isn't asked. Otherwise the label
        // shows the total held, while the bar shows the share that LevelProgress works out from
        // level and total.
        var progress = new ProgressBar
        {
            Grow = 1, Seconds = 0, Children = [new Localizer("account.select.experience", experience)],
            Share = experience == 0 ? 0 : LevelProgress.Of(design, player.Level, experience).Share,
        };
        var level = new IconView("star", 78)
        {
            Children = [new Localizer { Shows = player.Level, Style = TextStyles.On(Palette.Orange, 30) }],
        };
        var lastLogin = LocalizerParams.CreateDate(player.LoginTime, DateTimeLocalizationType.DateShort);

        Style = Plates.Card;
        Padding = new(33, 24, 33, 30);
        Add(new Column
        {
            Spacing = 12,
            Children =
            [
                new Localizer(titleKey) { Style = TextStyles.Soft, MaxLines = 1 },
                picture,
                new Localizer { Shows = PlayerNames.ToText(player.Name), Style = TextStyles.Heading, MaxLines = 1 },
                new Row { Spacing = 9, Children = [level, progress] },
                new Row
                {
                    Gather = Align.Center, Spacing = 36, TextStyle = TextStyles.Number,
                    Children =
                    [
                        new ItemAmountDisplay(Held(design.Constants.SoftCurrency)) { HasTooltip = false },
                        new ItemAmountDisplay(Held(design.Constants.HardCurrency)) { HasTooltip = false },
                    ],
                },
                new Localizer("account.select.lastLogin", lastLogin) { Style = TextStyles.Soft, MaxLines = 1 },
                ChooseButton,
            ],
        });
    }

    /// <summary>
    /// Both the id and the group have to match, as an id alone isn't taken as enough. An item that
    /// isn't listed counts as 0. The first match decides and nothing is summed: entries of 30 and
    /// 20 for one item would show 30.
    /// </summary>
    ItemTransaction Held(InventoryItemData item) => new(item, account.Items
        .FirstOrDefault(held => held.BalancingId == item.Id && held.InventoryGroupId == item.Group.Value)?.Amount ?? 0);
}
