using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Signs;
using Microsoft.Extensions.Time.Testing;
using Raylib_cs;

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>
/// Somebody who plays for the first time, in a real window and faster than real time. Knows only what can be read on
/// the screen, and takes a picture of each step.
/// </summary>
sealed class Newcomer
{
    readonly GameHost game;
    readonly VirtualPlayer player;
    readonly Album album;
    readonly Action drawWorld;

    Newcomer(GameHost game, FakeTimeProvider clock, Album album)
    {
        this.game = game;
        this.album = album;
        player = new(game) { Ticked = seconds => Advance(clock, seconds) };
        drawWorld = game.DrawWorld;
        game.DrawWorld = () => { }; // It takes longest, so it is only drawn for pictures.
        Get<IScreen>().FrameCap = 0;
    }

    /// <param name="album">Where the pictures go, below <c>artifacts</c>.</param>
    public static void Play(string album, Action<Newcomer> play)
    {
        var home = Directory.CreateTempSubdirectory("tidewood");
        var clock = new FakeTimeProvider(new(2030, 6, 1, 12, 0, 0, TimeSpan.Zero));
        var design = Task.FromResult(DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content")));
        Desktop.Play.Run(
            new() { IsPrivate = true }, new(home.FullName), design, game => play(new(game, clock, new(album))), clock);
        home.Delete(recursive: true);
    }

    public T Get<T>() where T : class => game.Stage.Tools.Get<T>();

    /// <summary>Presses what bears this text.</summary>
    public void Press(string text) => player.Click(player.Wait<Pressable>(target => Reads(target, text)));

    /// <summary>Sets down what is in the hand.</summary>
    public void Confirm() => player.Press(Key.Enter);

    public void Leave() => player.Press(Key.Escape);

    public bool Sees(string text) => player.Find<Label>(label => label.Text.ToString() == text) is not null;

    /// <summary>Taps the newest building of this kind: its sign if it has one, for others may hide its walls.</summary>
    public void Tap(string building) => player.ClickAt(
        Building(building).TryGet<WorldSign>(out var sign) && sign.Node.IsEnabled
            ? sign.Node.WindowBounds.Center
            : Get<WorldCamera>().ToWindow(Building(building).Get<WorldPosition>().Value).Point);

    public void Await(string building, BuildingState state) => Await(() => Building(building).IsIn(state));

    public void Await(Func<bool> condition)
    {
        for (var waited = 0; !condition(); waited++)
        {
            Assert.True(waited < 600, "Ten minutes have passed in vain.");
            Wait(1);
        }
    }

    /// <summary>Lets time pass, at few frames a second.</summary>
    public void Wait(double seconds)
    {
        for (var left = seconds; left > 0; left -= .1) player.Sleep(TimeSpan.FromSeconds(.1));
    }

    public void Look(string what, double after = 1)
    {
        Wait(after);
        game.DrawWorld = drawWorld;
        player.RunFor(.02);
        game.DrawWorld = () => { };
        var image = Raylib.LoadImageFromScreen();
        Raylib.ExportImage(image, album.Next(what));
        Raylib.UnloadImage(image);
    }

    /// <summary>The server works in this call. Its awaits are none of the game's.</summary>
    static void Advance(FakeTimeProvider clock, double seconds)
    {
        var frames = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        clock.Advance(TimeSpan.FromSeconds(seconds));
        SynchronizationContext.SetSynchronizationContext(frames);
    }

    Entity Building(string name) =>
        Get<World>().With<Building>().Last(building => building.Get<Building>().Type.Name == name);

    static bool Reads(Pressable target, string text) =>
        target.All<Label>().Any(label => label.Text.ToString() == text);
}
