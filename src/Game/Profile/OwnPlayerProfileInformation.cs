/*
 * Builds the head of the player's own profile: the picture, and beside it the name with its
 * pencil, the country selector and two rows of ids. The constructor only lays out the tree; the
 * values come in OnEnabled, which watches the player service for name and picture and fills the id
 * rows once. The pencil and the brush don't touch what is shown here: each opens a dialog, and a
 * change comes back through those watches.
 */
using System.Globalization;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds.Ui.Forms;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile;

/// <summary>The player's own picture, name and country, all to be changed, and their ids to be copied.</summary>
sealed class OwnPlayerProfileInformation : Row
{
    readonly CustomizableProfilePicture picture = new(270);
    readonly Localizer name = new() { Style = ProfileStyles.Name, MaxLines = 1 };
    /// <summary>
    /// Each row gets the localization key of its line, into which Show later puts the id.
    /// </summary>
    readonly IdRow personalId = new("profile.personalId"), communityId = new("profile.communityId");

    public OwnPlayerProfileInformation()
    {
        Spacing = 36;
        var editName = new Button
        {
            Name = "editName", Icon = "pencil", Width = 78, Padding = new(0, 0, 0, 6), AlignY = Align.Center,
            ActionAsync = () => Get<IUiStackingService>().AskAsync(new ChangePlayerNameDialog()),
            Components = [new UiElementRegisterer(UiElementType.PlayerProfileEditNameButton)],
        };
        var country = new CountrySelector { Width = 480, AlignX = Align.Start };
        var texts = new Column
        {
            Grow = 1, Spacing = 12, AlignY = Align.Center,
            Children = [new Row { Spacing = 21, Children = [name, editName] }, country, personalId, communityId],
        };
        Children = [new PlayerProfilePictureEdit(picture), texts];
    }

    /// <summary>
    /// The true marks the picture as the player's own, so that it also takes over the data of a
    /// ProfilePictureUpdatedEvent.
    /// </summary>
    public void Setup(CustomizableProfilePictureData data) => picture.Setup(new ProfilePictureData(true, data));

    protected override void OnEnabled()
    {
        var player = Get<IPlayerService>();
        Watch(player.PlayerName, current => name.Shows = PlayerNames.ToText(current));
        // Both are changed in dialogs that cover this one.
        Watch(player.Visual, visual => Setup(new(visual)));
        // The invariant culture keeps the text the same on each device, which matters because the
        // row also copies this very text.
        personalId.Show(player.PlayerId.Current.ToString(CultureInfo.InvariantCulture));
        communityId.Show(player.PlayerCommunityPageId);
    }

    /// <summary>Hidden while there is no id.</summary>
    sealed class IdRow : Row
    {
        readonly string key;
        readonly Localizer text = new() { Style = TextStyles.Soft with { Size = 30 }, MaxLines = 1 };
        readonly Button copy = new() { Label = new Localizer("profile.copy"), Height = 66, AlignY = Align.Center };

        public IdRow(string key)
        {
            this.key = key;
            Spacing = 21;
            Children = [text, copy];
        }

        public void Show(string id)
        {
            // Set both ways, so that a later call with an id brings a hidden row back.
            Active = id != "";
            text.Shows = LocalizerParams.CreateText(key, LocalizerParams.CreateUnlocalizedPlainText(id));
            // Replaced on each call, so that the button copies the id shown last. The clipboard
            // gets the bare id, not the localized line around it.
            copy.Action = () =>
            {
                Get<IClipboard>().Write(id);
                Get<IFloatingTextService>().ShowText(copy, LocalizerParams.CreateText("profile.copied"));
            };
        }
    }
}

/// <summary>A picture with a brush at its corner, which opens the choice of pictures and frames.</summary>
sealed class PlayerProfilePictureEdit : PressArea
{
    /// <summary>
    /// The caller keeps the picture and goes on setting it up; here it is only placed inside the
    /// area that can be pressed.
    /// </summary>
    public PlayerProfilePictureEdit(CustomizableProfilePicture picture)
    {
        AlignY = Align.Center;
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new ProfilePictureDialog());
        // The brush looks like a button but has no action of its own. It lets the pointer through,
        // so that a press on it reaches this area.
        var brush = new Panel
        {
            Style = Plates.Button(Palette.Orange), Width = 84, Height = 84, Align = Align.End, BlocksPointer = false,
            Children = [new IconView("paintbrush", 51) { Margin = new(0, 0, 0, 6) }],
        };
        Children = [picture, brush];
    }
}

static class ProfileStyles
{
    public static readonly TextStyle Name = TextStyles.Heading with { Size = 54, Align = TextAlign.Left };
}
