/*
 * Registers the scenes of the engine's widgets, dialogs and lists with a gallery, each under a
 * path and with a function that creates it. AddTo builds no scene itself; it only hands over these
 * functions. The part of a path before the slash names the group.
 */
namespace Kestrel.Tidewood.Engine.Ui.Scenes;

/// <summary>A scene for every widget of the engine.</summary>
static class WidgetScenes
{
    public static void AddTo(Gallery gallery)
    {
        gallery.Add("widgets/buttons", ButtonScenes.Create);
        // Scenes that are classes need a lambda around their constructor; those made by static
        // methods are passed as method groups.
        gallery.Add("dialogs/question", () => new DialogScene());
        gallery.Add("dialogs/long-texts", () => new LongTextScene());
        gallery.Add("dialogs/cards", () => new CardDialogScene());
        gallery.Add("widgets/displays", () => new DisplayScene());
        gallery.Add("widgets/fields", TypingScenes.Fields);
        gallery.Add("widgets/sliding-row", InputScenes.Sliding);
        gallery.Add("widgets/toggles", InputScenes.Toggles);
        gallery.Add("widgets/tabs", InputScenes.Tabs);
        gallery.Add("widgets/numbers", InputScenes.Numbers);
        gallery.Add("widgets/effects", BehaviourScenes.Effects);
        gallery.Add("widgets/reveals", BehaviourScenes.Reveals);
        gallery.Add("widgets/timelines", BehaviourScenes.Timelines);
        gallery.Add("widgets/mimics", BehaviourScenes.Mimics);
        gallery.Add("widgets/level-bar", BehaviourScenes.Levels);
        gallery.Add("widgets/animated-grid", BehaviourScenes.Grid);
        gallery.Add("widgets/groups", BehaviourScenes.Groups);
        // The group follows what is shown, not the class that builds it: this one comes from
        // BehaviourScenes but belongs to the lists.
        gallery.Add("lists/reward-arrows", BehaviourScenes.RewardArrows);
        gallery.Add("lists/cards", ListScenes.Cards);
        gallery.Add("lists/one-by-one", ListScenes.OneByOne);
        gallery.Add("lists/snapping", ListScenes.Snapping);
    }
}
