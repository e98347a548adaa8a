using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Names;

/// <summary>A question, a field for the name, and a button that wakes up once the name is long enough.</summary>
public sealed class ChangeNameLayout : DialogFrame
{
    /// <param name="key">Its texts are "KEY.title" and "KEY.text".</param>
    public ChangeNameLayout(string icon, string key, ValidatedInputField input, int minLength, Func<Task> confirmAsync)
    {
        Icon = icon;
        Title = new Localizer($"{key}.title");
        Width = 840;
        Input = input;
        MinLength = minLength;
        Confirm.ActionAsync = () => Get<IPlayerRequests>().TryAsync(confirmAsync());
        Confirm.Refused = () => input.Refuse(LocalizerParams.CreateText("names.tooShort", minLength));
        input.SubmittedAsync = _ => Confirm.PressAsync();
        input.Margin = new(45, 36, 45, 9); // Above it is room for a refusal.
        Children = [new Localizer($"{key}.text"), input, Confirm];
    }

    public ValidatedInputField Input { get; }

    public Button Confirm { get; } = new()
    {
        Label = new Localizer("names.confirm"), Colors = Palette.Orange, MinWidth = 300, AlignX = Align.Center,
        Components = [Shortcut.MainButton()],
    };

    int MinLength { get; }

    /// <summary>
    /// Says at the field why the server refuses the name. False if another name wouldn't help either.
    /// </summary>
    public bool Explain(NetworkException refusal)
    {
        if (refusal.StatusCode is not (StatusCode.NameInUse or StatusCode.NameBlocked)) return false;
        Input.Refuse(LocalizerParams.CreateText(
            refusal.StatusCode == StatusCode.NameInUse ? "names.inUse" : "names.blocked"));
        return true;
    }

    protected override void OnEnabled() => Watch(Input.Typed, text => Confirm.IsAvailable = text.Length >= MinLength);

    protected override void OnStarted()
    {
        Input.ActivateInputField();
        Input.SelectAll();
    }
}
