using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>A button without a text isn't there.</summary>
public sealed record ConfirmationDialogSetupData(LocalizerParams TitleParams, LocalizerParams BodyParams)
{
    public LocalizerParams? ConfirmButtonParams { get; init; }
    public LocalizerParams? CancelButtonParams { get; init; }

    /// <summary>Whether the player may leave without an answer.</summary>
    public bool ShowClose { get; init; } = true;

    public bool ShowConfirm => ConfirmButtonParams is not null;
    public bool ShowCancel => CancelButtonParams is not null;
}

/// <summary>A title, a few words and up to three buttons. True means that the player has confirmed.</summary>
public class GenericConfirmationDialog : View<bool>
{
    readonly DialogFrame frame;
    readonly Localizer title = new(), body = new() { Margin = new(45, 15) };
    readonly IconView picture = new(size: 150) { Active = false };
    readonly Row details = new() { Active = false, Gather = Align.Center, Spacing = 30 };
    readonly Button confirm, cancel;

    public GenericConfirmationDialog(ConfirmationDialogSetupData data)
        : this(new() { Colors = Palette.Orange }, data) { }

    private protected GenericConfirmationDialog(Button confirm, ConfirmationDialogSetupData data)
    {
        this.confirm = confirm;
        confirm.MinWidth = 270;
        confirm.Action = () => Complete(true);
        cancel = new() { MinWidth = 270, Action = () => Complete(false) };
        frame = Add(new DialogFrame
        {
            MinWidth = 780, MaxWidth = 960, Title = title,
            Children =
            [
                picture, body, details,
                new Row { Gather = Align.Center, Spacing = 30, Children = [cancel, confirm] },
            ],
        });
        SetupConfirmationDialog(data);
    }

    /// <summary>An icon above the words.</summary>
    public string Picture
    {
        init
        {
            picture.Icon = value;
            picture.Active = value != "";
        }
    }

    /// <summary>What lies in a line below the words, such as a price.</summary>
    public IReadOnlyList<UiNode> Details
    {
        init
        {
            foreach (var detail in value) details.Add(detail);
            details.Active = value.Count > 0;
        }
    }

    /// <summary>Confirming neither spends gems nor destroys anything, so Enter does it too.</summary>
    public bool IsHarmless
    {
        init
        {
            if (value) confirm.Add(Shortcut.MainButton());
        }
    }

    /// <summary>Confirming takes something away for good.</summary>
    public bool IsDestructive
    {
        init
        {
            if (value) confirm.Colors = Palette.Red;
        }
    }

    public override bool ClosesOnBackgroundTap => frame.CanClose || cancel.Active;

    public void SetupConfirmationDialog(ConfirmationDialogSetupData data)
    {
        title.Shows = data.TitleParams;
        body.Shows = data.BodyParams;
        frame.CanClose = data.ShowClose;
        confirm.Active = data.ShowConfirm;
        cancel.Active = data.ShowCancel;
        if (data.ShowConfirm) confirm.Label = new Localizer { Shows = data.ConfirmButtonParams };
        if (data.ShowCancel) cancel.Label = new Localizer { Shows = data.CancelButtonParams };
    }
}
