/*
 * Registers scenes that show the tutorial's widget and its two pointers without running a
 * guidance. AddTo gives each scene a factory for a TutorialScene, which keeps an action and runs
 * it on itself once started; the action then adds the controls through Say or PointAtButton.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tutorial;

/// <summary>What the tutorial shows, without a lesson.</summary>
static class TutorialScenes
{
    public static void AddTo(GameSetup game)
    {
        game.Scene("tutorial/widget", () => new TutorialScene(scene => scene.Say(new(
            new(Character.Odile), "introductions.farewell"))));
        game.Scene("tutorial/widget skippable", () => new TutorialScene(scene => scene.Say(new(
            new(Character.Bram, CharacterEmotion.Happy), "conversations.theLastFerry.2")
            { WidgetPosition = WidgetPosition.Top, AllowSkip = true })));
        game.Scene("tutorial/arrow", () => Pointing(TutorialPointerType.Arrow));
        game.Scene("tutorial/hand", () => Pointing(TutorialPointerType.Hand));

        static TutorialScene Pointing(TutorialPointerType type) =>
            new(scene => scene.PointAtButton(type), UiStackingCategory.Dialog);
    }

    /// <summary>Has the whole window, as in the game.</summary>
    sealed class TutorialScene(
        Action<TutorialScene> show, UiStackingCategory layer = UiStackingCategory.Hud) : View<bool>
    {
        /// <summary>The tutorial's words step aside for dialogs. Its pointer also shows a dialog's buttons.</summary>
        public override UiStackingCategory StackingCategory => layer;

        public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;

        public void Say(TutorialWidgetProperties properties) =>
            Add(new TutorialWidget()).UpdateWidgetDisplay(properties);

        public void PointAtButton(TutorialPointerType type)
        {
            // Made apart from the frame because the blocker and the pointer below need the same
            // button. Pressing it completes the view.
            var button = new Button
            {
                Icon = "anchor", Label = new Localizer("dialogs.ok"), Action = CompleteWithDefault,
            };
            // The frame with the button goes in before the blocker and the pointer that refer to
            // it. The two nulls leave offset and rotation open, so the pointer finds its own
            // place.
            Add(new DialogFrame { Width = 900, Title = new Localizer("quests.theLastFerry"), Children = [button] });
            Add(new TutorialUiBlocker()).Show(button);
            Add(new UiFloatingArrowBehaviour(type)).SetArrowPositionAndRotation(button, null, null);
        }

        /// <summary>
        /// Runs the action only now, not in the constructor, since it adds children to the view.
        /// </summary>
        protected override void OnStarted() => show(this);
    }
}
