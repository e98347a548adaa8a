using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>
/// Escape goes back from whatever came last: out of a text field, a dialog or a mode of the island. From the island
/// itself it leads out of the game. A right click does the same, but never asks to leave.
/// </summary>
sealed class BackNavigation : GameService, IBackHandler
{
    readonly AppNavigationService navigation;
    readonly Dictionary<UiStackingCategory, IDisposable> layers = [];
    ExitDialog? question;

    public BackNavigation() => navigation = new(LeaveAsync);

    /// <summary>Handlers of "back" register here.</summary>
    public IAppNavigationService Handlers => navigation;

    public void OnBack()
    {
        var views = Get<UiStackingService>();
        if (views.Views is [.., { Layer: UiStackingCategory.Connection } front]) front.OnEscape();
        else views.CloseFront(); // Also at the start, where the loading screen steps aside for a question.
    }

    protected override void Initialize()
    {
        Get<IInputService>().InputPerformed.Add(UiInput.Back, input =>
        {
            if (LeaveTextField()) return;
            var front = Get<IUiStackingService>().Front;
            navigation.OnBack(input);
            if (front is not { Layer: UiStackingCategory.Connection, Ended.IsCompleted: false }) return;
            // A lost connection stays until it is mended, but keeps nobody from leaving.
            question?.CompleteWithDefault(); // It has come up in front of this.
            navigation.AskToLeave();
        });
        Get<IInputService>().InputPerformed.Add(UiInput.BackByRightClick, input =>
        {
            if (navigation.HasHandler && !LeaveTextField()) navigation.OnBack(input);
        });
        Events.AddListener<ViewOpenedEvent>(opened =>
        {
            foreach (var frame in opened.View.All<DialogFrame>().ToList())
                frame.CloseButton.Add(new KeyHint(UiInput.Back));
        });
        Events.AddListener<UiStackCategoryIsUseEvent>(layer =>
        {
            if (layer.Category is >= UiStackingCategory.Chat and not UiStackingCategory.InGameNotification)
                layers[layer.Category] = navigation.AddHandler(this);
        });
        Events.AddListener<UiStackCategoryNotIsUseAnymoreEvent>(layer =>
        {
            if (layers.Remove(layer.Category, out var handler)) handler.Dispose();
        });
    }

    /// <summary>Whether that was all: where text could be lost, the first press only leaves its field.</summary>
    bool LeaveTextField()
    {
        var pointer = Get<UiPointer>();
        if (pointer.Focused is not { } field) return false;
        pointer.Focus(null);
        return !IsInEmptyForm(field);
    }

    /// <summary>
    /// No text can be lost there, and the game itself may have put the cursor into the field. With the connection's
    /// views in front it doesn't count: from there Escape leads out of the game.
    /// </summary>
    bool IsInEmptyForm(IKeyReader field) =>
        Get<IUiStackingService>().Front is not { Layer: UiStackingCategory.Connection }
        && (field as TextField)?.FindAbove<View>() is { } form
        && form.All<TextField>(inactiveToo: true).All(each => each.Text == "");

    async Task LeaveAsync()
    {
        if (await Get<IUiStackingService>().AskAsync(question = new ExitDialog())) Get<ISafeQuitService>().QuitGame();
    }
}

/// <summary>In front of everything: whoever wants to leave doesn't wait for a conversation that begins now.</summary>
sealed class ExitDialog : ConfirmDialog
{
    /// <summary>Enter doesn't quit: whoever strikes it on the island wants to go on playing.</summary>
    public ExitDialog() : base("navigation.exit") => Picture = "sailboat";

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;
}
