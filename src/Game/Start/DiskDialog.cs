/*
 * Builds the messages about the world's files and the settings, each through a factory method that
 * picks texts, button and placeholders for the one private constructor. DiskWatch opens them and
 * decides when they come and go. The dialog itself repairs nothing: its main button only completes
 * the view with true, and its other button quits the game.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Start;

/// <summary>Says what has happened to the game's files on this machine, above everything else.</summary>
sealed class DiskDialog : View<bool>
{
    /// <summary>
    /// The key in texts serves both as the view's name and as the source of the message. The
    /// placeholders are handed on in the order given, so Restored passes the date first and the
    /// folder second.
    /// </summary>
    DiskDialog(string texts, string button, bool canQuit, params LocalizerParams[] placeholders)
    {
        Name = texts;
        // The button is always built, but active only where going on may be impossible: for a
        // world problem, not for mere news.
        var quit = new Button
        {
            Label = new Localizer("error.exit"), Active = canQuit, Action = () => Get<ISafeQuitService>().QuitGame(),
        };
        var main = new Button
        {
            Label = new Localizer(button), Colors = Palette.Orange, Action = () => Complete(true),
            Components = [Shortcut.MainButton()],
        };
        // CanClose is false, so an answer has to come from one of the buttons.
        Children = [new MessageFrame(texts, placeholders, quit, main) { Icon = "dizzy", CanClose = false }];
    }

    public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;

    /// <param name="folder">Where the world lies.</param>
    public static DiskDialog Of(WorldProblem problem, string folder) =>
        new(TextsOf(problem), "error.retry", canQuit: true, CreateUnlocalizedPlainText(folder));

    /// <param name="saved">When the copy was made that the world goes on from.</param>
    public static DiskDialog Restored(DateTimeOffset saved, string folder) => new(
        "disk.restored", "dialogs.ok", canQuit: false,
        CreateDate((int)saved.ToUnixTimeSeconds()), CreateUnlocalizedPlainText(folder));

    /// <param name="file">Where the damaged settings lie now.</param>
    public static DiskDialog SettingsDamaged(string file) =>
        new("disk.settings", "dialogs.ok", canQuit: false, CreateUnlocalizedPlainText(file));

    /// <summary>
    /// Whatever has no text of its own, a newly added problem included, is told as a lack of
    /// access.
    /// </summary>
    static string TextsOf(WorldProblem problem) => problem switch
    {
        WorldProblem.Unreadable => "disk.unreadable",
        WorldProblem.Newer => "disk.newer",
        WorldProblem.InUse => "disk.inUse",
        WorldProblem.NoRoom => "disk.noRoom",
        _ => "disk.noAccess",
    };
}
