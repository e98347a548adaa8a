/*
 * Shows a message with one button that completes the view with true. The texts come from one key
 * with suffixes or from three full keys, and UpdateTexts can replace them while the dialog exists.
 * All its overloads end in the one that takes LocalizerParams, which writes to the frame's two
 * localizers and to the button's.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>
/// These are full keys: no ".title" or ".text" is added to them.
/// </summary>
public sealed record SingleButtonDialogLocalizationKeys(
    string TitleLocalizationKey, string DescLocalizationKey, string ButtonLocalizationKey);

/// <summary>Tells the player something. Needs the texts KEY.title and KEY.text.</summary>
public sealed class SingleButtonDialog : View<bool>
{
    readonly MessageFrame frame;
    /// <summary>
    /// Kept in a field because the frame has no property for the button's text.
    /// </summary>
    readonly Localizer buttonLocalizer = new("dialogs.ok");

    public SingleButtonDialog(string texts, params LocalizerParams[] placeholders) => Children =
    [
        frame = new(texts, placeholders, new Button
        {
            Label = buttonLocalizer, Colors = Palette.Orange, Action = () => Complete(true),
            Components = [Shortcut.MainButton()],
        }),
    ];

    /// <summary>
    /// The frame has to exist before its texts can be set, so it is built with an empty key first,
    /// and UpdateTexts then replaces all three texts.
    /// </summary>
    public SingleButtonDialog(SingleButtonDialogLocalizationKeys keys) : this("") => UpdateTexts(keys);

    public string Picture { init => frame.Picture = value; }

    public void UpdateTexts(LocalizerParams title, LocalizerParams description, LocalizerParams buttonText)
    {
        frame.TitleLocalizer.Shows = title;
        frame.DescriptionLocalizer.Shows = description;
        buttonLocalizer.Shows = buttonText;
    }

    public void UpdateTexts(string titleKey, string descriptionKey, string buttonKey) => UpdateTexts(
        LocalizerParams.CreateText(titleKey),
        LocalizerParams.CreateText(descriptionKey),
        LocalizerParams.CreateText(buttonKey));

    public void UpdateTexts(SingleButtonDialogLocalizationKeys keys) =>
        UpdateTexts(keys.TitleLocalizationKey, keys.DescLocalizationKey, keys.ButtonLocalizationKey);
}
