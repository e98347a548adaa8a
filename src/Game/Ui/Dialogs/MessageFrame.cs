/*
 * Builds the body that message dialogs share: a title, a picture that is hidden at first, a text
 * and a centred row of buttons. The constructor derives both texts from one key and keeps their
 * localizers in properties, so that an owner can replace the texts later without building the
 * frame anew.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>A title, a few words and buttons. The texts stand under one key: KEY.title and KEY.text.</summary>
sealed class MessageFrame : DialogFrame
{
    readonly IconView picture = new(size: 150) { Active = false };

    /// <summary>
    /// With "shop" for texts, the keys are "shop.title" and "shop.text"; both get the same
    /// placeholders.
    /// </summary>
    public MessageFrame(string texts, LocalizerParams[] placeholders, params Button[] buttons)
    {
        foreach (var button in buttons) button.MinWidth = 270;
        (MinWidth, MaxWidth) = (780, 960);
        Title = TitleLocalizer = new($"{texts}.title", placeholders);
        Children =
        [
            picture,
            DescriptionLocalizer = new($"{texts}.text", placeholders) { Margin = new(45, 15) },
            new Row { Gather = Align.Center, Spacing = 30, Children = buttons },
        ];
    }

    public Localizer TitleLocalizer { get; }

    public Localizer DescriptionLocalizer { get; }

    /// <summary>An icon above the words.</summary>
    public string Picture
    {
        set
        {
            picture.Icon = value;
            // An empty value hides the picture again.
            picture.Active = value != "";
        }
    }
}
