/*
 * Shows the controls that fit the fishing mode and swaps the rest of the HUD for them. FishingHud
 * hears of changed flags, and Follow passes the current mode to FishingControls.Show each time,
 * but does the rest only when fishing as a whole begins or ends. In between it holds two handles,
 * for the back key and for the hidden HUD places, and disposing them undoes both. The buttons only
 * call the fishing service; the controls change when the flags do.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Encyclopedia;
using Kestrel.Tidewood.Game.Fishing.Lures;
using Kestrel.Tidewood.Game.Fishing.Storage;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Fishing.Controls;

sealed class StopFishingButton : HudButton
{
    public StopFishingButton() : base("island", "casting.hud.stop")
    {
        Action = () => Get<IFishingService>().StopFishing();
        Add(new KeyHint(UiInput.Back));
    }
}

sealed class StopCastingButton : HudButton
{
    public StopCastingButton() : base("sailboat", "casting.hud.sail")
    {
        Action = () => Get<IFishingService>().StopCasting();
        Add(new KeyHint(UiInput.Back));
        Add(new UiElementRegisterer(UiElementType.CastOrSailHudButton));
    }
}

/// <summary>The controls of one fishing mode. In the fight there are none that a hasty click could hit.</summary>
sealed class FishingControls : UiNode
{
    readonly ControlStickBehaviour stick = new() { AlignX = Align.Start, AlignY = Align.End };
    readonly StopFishingButton stopFishing = new() { AlignX = Align.Start, AlignY = Align.Center };
    readonly StopCastingButton stopCasting = new() { AlignX = Align.Start, AlignY = Align.Center };
    readonly FishingEncyclopediaHudButton encyclopedia = new();
    readonly HudButton cast = new("fishing-rod", "casting.hud.cast", isMain: true);
    readonly Localizer hint = new() { Style = TextStyles.On(Palette.Ink, 27) };
    readonly Row buttons;
    readonly Panel hintPlate;
    TidewoodFlag shown;

    public FishingControls()
    {
        cast.Action = () =>
        {
            // The mode is checked at the press, so a cast starts only if the Fishing flag is set
            // at that moment.
            if (Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Fishing)) Get<IFishingService>().StartCasting();
        };
        cast.Add(new Shortcut(FishingInput.StartCasting));
        cast.Add(new UiElementRegisterer(UiElementType.CastOrSailHudButton));
        buttons = new()
        {
            AlignX = Align.End, AlignY = Align.End, Spacing = 36,
            Children =
            [
                encyclopedia, new OpenAutoClosingFishingInventory(), new FishingLureSelectionButtonBehaviour(),
                // Its place stays when it goes, or a double click on it would land on the lure button.
                new UiNode { MinWidth = cast.MinWidth, Height = cast.Height, Children = [cast] },
            ],
        };
        hintPlate = new()
        {
            Style = Plates.Badge with { Radius = 27 }, BlocksPointer = false, Padding = new(27, 9),
            AlignX = Align.Center, AlignY = Align.Start, Margin = new(0, 111, 0, 0), Children = [hint],
        };
        Children = [hintPlate, stick, stopFishing, stopCasting, buttons];
        Add(new OffScreenIndicatorEdgeRectsRegisterer(hintPlate, stick, stopFishing, stopCasting, buttons));
    }

    public FishingControls Show(TidewoodFlag mode)
    {
        // Kept for ShowHint, which also runs from OnEnabled, where no mode is passed in.
        shown = mode;
        // In Reeling each of these comparisons, down to the row of buttons, comes out false, and
        // only the hint plate may remain.
        stick.Active = stopFishing.Active = cast.Active = mode == TidewoodFlag.Fishing;
        stopCasting.Active = mode == TidewoodFlag.Casting;
        buttons.Active = mode != TidewoodFlag.Reeling;
        // Follow calls Show before it activates the controls. On that first call the hint is left
        // to OnEnabled, which finds the mode in the field.
        if (IsEnabled) ShowHint();
        return this;
    }

    protected override void OnEnabled()
    {
        UntilOff(Get<IHud>().AddPanels(hintPlate, stick, stopFishing, stopCasting, buttons));
        Watch(new HasFishingEncyclopedia(Stage), has => encyclopedia.Active = has);
        // Looks at the save again after each inventory update, so the hint goes at the first catch
        // and not only at the next trip.
        Listen<FishingInventoryUpdatedEvent>(_ => ShowHintUntilFirstCatch());
        ShowHintUntilFirstCatch();
        ShowHint();
    }

    /// <summary>The keys for steering are called by what the player reads on them.</summary>
    void ShowHint()
    {
        // The four keys are meant by their place on the keyboard: where the layout prints other
        // letters, as on a French one, the hint reads ZQSD instead of WASD. The cast takes the
        // key's value as the character to show.
        var steering = new[] { Key.W, Key.A, Key.S, Key.D }.Select(place => (char)Get<IInputService>().KeyAt(place));
        // The mode's name is part of the text key, as in casting.hint.Fishing, so each mode that
        // is shown needs a text of its own.
        hint.Shows = LocalizerParams.CreateText(
            $"casting.hint.{shown}", LocalizerParams.CreateUnlocalizedPlainText(string.Concat(steering)));
    }

    void ShowHintUntilFirstCatch() => hintPlate.Active = !Get<ISaveService>().Get(SaveKeys.HasCaughtFishKey);
}

/// <summary>At sea, the mode's controls replace the rails and lower buttons, and Escape leads out.</summary>
sealed class FishingHud : UiNode, IBackHandler
{
    readonly FishingControls controls = new() { Active = false };
    IDisposable? backKey, hiddenHud;

    public FishingHud() => Add(controls);

    /// <summary>
    /// Masked, so that flags outside the fishing modes do not spoil the comparisons with a single
    /// mode. None means that the player is not fishing.
    /// </summary>
    TidewoodFlag Mode => Get<ITidewoodGlobalsService>().ActiveFlags & IFishingService.Modes;

    public void OnBack()
    {
        // The back key is handled only while the controls are on, so the other branch stands for
        // Casting and Reeling alike.
        if (Mode == TidewoodFlag.Fishing) Get<IFishingService>().StopFishing();
        else Get<IFishingService>().StopCasting();
    }

    protected override void OnEnabled() => Listen<TidewoodFlagsChangedEvent>(_ => Follow());

    /// <summary>Whoever goes ashore would otherwise look at the empty sea.</summary>
    void ShowVillage()
    {
        var start = Get<IBalancingDataService>().Current.Archipelago;
        Get<IGameCamera>().Focus(start.OpeningView.ToVector3(), zoom: (float)start.OpeningZoom);
    }

    void Follow()
    {
        var isOn = Mode != TidewoodFlag.None;
        // Runs at each change, also between two fishing modes. Once fishing is over, the controls
        // keep the last mode they showed.
        if (Mode is TidewoodFlag.Fishing or TidewoodFlag.Casting or TidewoodFlag.Reeling) controls.Show(Mode);
        // From Fishing to Casting, for example, it ends here, so the back handler and the hidden
        // HUD are neither dropped nor taken twice.
        if (isOn == controls.Active) return;

        controls.Active = isOn;
        // Both fields are null before the first trip and after each one; otherwise the old handles
        // must go before the fields are overwritten, or nothing could release them.
        backKey?.Dispose();
        hiddenHud?.Dispose();
        backKey = isOn ? Get<IAppNavigationService>().AddHandler(this) : null;
        hiddenHud = isOn ? Get<IHud>().Hide(HudPlace.Rails | HudPlace.Bottom) : null;
        if (isOn) Tween.Fade(controls, 1, .3f, from: 0);
        else if (!Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Boatyard)) ShowVillage();
    }
}
