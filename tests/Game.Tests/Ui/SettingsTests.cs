/*
 * Walks through the settings dialog as a player would and checks that a new language and volume
 * take effect at once and are also written to the save service. The language is switched first,
 * and the label "Lager" in place of "Storage" proves it.
 */
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Profile.Settings;
using Kestrel.Tidewood.Game.Services;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class SettingsTests
{
    [Fact]
    public void What_is_set_counts_at_once_and_is_remembered()
    {
        using var island = new TestIsland();
        var player = island.Player;
        player.Click(player.Find<Button>(button => button.Icon == "gear")!);
        player.RunFor(1);
        Assert.NotNull(player.Find<Label>(label => label.Text.Text == "Storage"));

        player.Click(player.Wait<Tab>(tab => tab.Label.Text.Text == "Deutsch"));
        player.Wait<Label>(label => label.Text.Text == "Lager");
        Assert.Equal("de-DE", Saved(SaveKeys.PreferredLanguageKey));

        // Relies on the effects volume being the first slider; a click on its centre must give one
        // half, within .01.
        var sounds = player.Find<SettingsDialog>()!.All<Slider>().First();
        player.ClickAt(sounds.WindowBounds.Center);
        Assert.Equal(.5, island.Get<IAudioService>().GetVolume(AudioBus.Effects), .01);
        Assert.Equal(.5, Saved(SaveKeys.SettingSfxVolume), .01);

        T Saved<T>(Setting<T> setting) => island.Get<ISaveService>().Get(setting);
    }
}
