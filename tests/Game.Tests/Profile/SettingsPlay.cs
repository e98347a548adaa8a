using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Tests.Profile;

/// <summary>Finds its way through the settings by what the buttons say.</summary>
static class SettingsPlay
{
    public static void OpenSettings(this TestIsland island, params string[] buttons)
    {
        island.Player.Click(island.Player.Wait<Button>(button => button.Icon == "gear"));
        island.Press(buttons);
    }

    public static void Press(this TestIsland island, params string[] buttons)
    {
        foreach (var text in buttons)
        {
            island.Player.RunFor(.5);
            island.Player.Click(island.Player.Wait<Pressable>(
                button => button.All<Label>().Any(label => label.Text.Text == text)));
        }

        island.Player.RunFor(.5);
    }

    /// <summary>Replaces the texts of the fields in sight, from the top.</summary>
    public static void Fill(this TestIsland island, params string[] texts)
    {
        foreach (var (field, text) in island.Player.Ui.All<TextField>().ToList().Zip(texts))
        {
            island.Player.Click(field);
            field.SelectAll();
            island.Player.Type(text);
        }
    }

    public static void Read(this TestIsland island, string words) =>
        island.Player.Wait<Label>(label => label.Text.Text.Contains(words));

    public static bool IsOpen<TView>(this TestIsland island) where TView : View =>
        island.Get<IUiStackingService>().Views.Any(view => view is TView { Ended.IsCompleted: false });
}
