/*
 * Checks that buttons, closed views, entities and scene objects start sounds without a direct call
 * of Play. Every test has a fresh TestGame whose sounds are numbered from 1, so the tests ask for
 * ids 1 and 2 without having received them. RunFor must pass first, to give the sound time to load
 * and start.
 */
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Tests.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Tests.Audio;

public sealed class SoundTriggerTests : IDisposable
{
    readonly TestGame game = new();

    IAudioService Audio => game.Host.Audio;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_pressed_button_clicks_and_so_does_leaving_a_dialog_without_one()
    {
        var button = game.Host.Ui[UiStackingCategory.Hud].Add(new Button { Width = 200, Height = 100 });
        game.Player.Click(button);
        game.Player.RunFor(.1);
        Assert.True(Audio.IsPlaying(1));

        game.Host.Views.Open(new Question());
        game.Host.Views.CloseFront();
        game.Player.RunFor(.1);
        Assert.True(Audio.IsPlaying(2));
    }

    sealed class Question : View<bool>;

    [Fact]
    public void An_entity_is_a_sound_and_then_gone()
    {
        game.Host.Systems.Add<PlayAudioSystem>();
        var sound = game.Host.Systems.World.Create().Set(new AudioClipData("bell"));
        game.Player.RunFor(.1);
        Assert.True(Audio.IsPlaying(1));
        Assert.False(sound.Exists);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_object_sounds_when_it_appears(bool stops)
    {
        // The ship is added inactive to show that joining the stage makes no sound; becoming
        // active does.
        var ship = new SceneObject
        {
            Active = false,
            Components = [new PlayAudioOnEnable("bell") { ShouldStopOnDisable = stops }],
        };
        game.Host.Stage.Root.Add(ship);
        game.Player.RunFor(.1);
        Assert.False(Audio.IsPlaying(1));

        ship.Active = true;
        game.Player.RunFor(.1);
        Assert.True(Audio.IsPlaying(1));
        ship.Active = false;
        // No frame runs in between, so a sound that stops with its object must do so during the
        // assignment to Active.
        Assert.Equal(!stops, Audio.IsPlaying(1));
    }
}
