using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Names;

/// <summary>A question, a field for the name, and a button that wakes up once the name is long enough.</summary>
public sealed class ChangeNameLayout : DialogFrame
{
    /// <param name="key">Its texts are "KEY.title" and "KEY.text".</param>
    public ChangeNameLayout(string icon, string key, TextField input, int minLength, Func<Task> confirmAsync)
    {
        Icon = icon;
        Title = new Localizer($"{key}.title");
        Width = 840;
        Input = input;
        MinLength = minLength;
        Confirm.ActionAsync = confirmAsync;
        Confirm.Refused = () => ShowRefusal("names.tooShort", minLength);
        input.SubmittedAsync = _ => Confirm.PressAsync();
        input.Margin = new(45, 9);
        Children = [new Localizer($"{key}.text"), input, Confirm];
    }

    public TextField Input { get; }

    public Button Confirm { get; } = new()
    {
        Label = new Localizer("names.confirm"), Colors = Palette.Orange, MinWidth = 300, AlignX = Align.Center,
        Components = [Shortcut.MainButton()],
    };

    int MinLength { get; }

    public void ShowRefusal(string key, params LocalizerParams[] placeholders) =>
        Get<IFloatingTextService>().ShowText(Input, LocalizerParams.CreateText(key, placeholders));

    protected override void OnEnabled() => Watch(Input.Typed, text => Confirm.IsAvailable = text.Length >= MinLength);

    protected override void OnStarted()
    {
        Input.ActivateInputField();
        Input.SelectAll();
    }
}
