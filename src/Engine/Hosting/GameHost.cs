/*
 * Builds the engine's services, registers them as tools of the stage, and drives them frame by
 * frame. The constructor wires them in the order of their dependencies. Run measures real time and
 * calls Frame until the loop quits; Frame can also be called directly with any elapsed time.
 * Within a frame, input comes first, then tasks, callbacks, stage and systems, then layout and
 * drawing. Dispose takes the parts down again.
 */
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Scenes;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Window;

namespace Kestrel.Tidewood.Engine.Hosting;

/// <summary>One running game: the engine's parts, called in the order of a frame.</summary>
public sealed class GameHost : IDisposable
{
    /// <summary>
    /// Passed to the loop after each frame while it is loading, as the time to wait for answers.
    /// </summary>
    static readonly TimeSpan PatienceWhileLoading = TimeSpan.FromMilliseconds(30);

    readonly IScreen screen;
    readonly UpdateService updates = new();
    readonly ApplicationLifecycleService lifecycle;
    readonly UiCanvas canvas;
    /// <summary>
    /// Kept in a field so that Frame does not allocate a new delegate each time.
    /// </summary>
    readonly Action draw;

    public GameHost(IScreen screen, ITextures textures, IAssets assets)
    {
        this.screen = screen;
        // The real screen is the default source of input; setting Player replaces it.
        Player = screen.Collect;
        Input.KeyAt = screen.KeyAt;
        // Loop, Input and Camera have initialisers, so they exist before this body runs. The other
        // parts are created here, each after those it takes as arguments.
        Stage = new(Loop);
        Stage.Tools.AddTool(Loop);
        Stage.Tools.AddTool(Stage.Events);
        Stage.Tools.AddTool(assets);
        Stage.Tools.AddTool(screen);
        Stage.Tools.AddTool(screen.Clipboard);
        Stage.Tools.AddTool(Fonts = new(assets));
        Stage.Tools.AddTool(Images = new(assets, Loop));
        canvas = new(Pictures = new(textures, Images));
        draw = Draw;
        Ui = Stage.Root.Add(new UiRoot());
        Pointer = new(Ui);
        Actions = new(Input, Pointer);
        Views = new(Ui);
        var templates = Stage.Tools.AddTool(new Templates());
        // Shares the Templates instance that is registered as a tool, and sits below the root, so
        // it ends with the stage.
        Stage.Tools.AddTool(Stage.Root.Add(new ScenePoolingService(templates)));
        Stage.Tools.AddTool(new CollectionPoolingService());
        Stage.Tools.AddTool(new Scenery());
        var models = Stage.Tools.AddTool(new ModelLibrary());
        Stage.Tools.AddTool(new Portraits(models, Images));
        Stage.Tools.AddTool(new Colliders());
        Stage.Tools.AddTool(Camera);
        Stage.Tools.AddTool(updates);
        Stage.Tools.AddTool(lifecycle = new(Loop, Stage.Events));
        Stage.Tools.AddTool(Views);
        Stage.Tools.AddTool(new UiIdentifierService(Stage.Events));
        Stage.Tools.AddTool(Ui);
        Stage.Tools.AddTool(Pointer);
        Stage.Tools.AddTool(Gallery = new(Views));
        WidgetScenes.AddTo(Gallery);
        Stage.Tools.AddTool(Actions);
        Systems = new(Stage);
        Stage.Tools.AddTool(Audio = new(Stage.Tools.AddTool(new SoundLibrary()), assets, Loop, Camera, new()));
        updates.AddUpdateCallback(new LowMemoryWatcher(Stage.Events), UpdateType.EverySecond);
        updates.AddUpdateCallback(Audio, UpdateType.EveryFrame);
    }

    public GameLoop Loop { get; } = new();

    public Stage Stage { get; }

    public Fonts Fonts { get; }

    public Images Images { get; }

    /// <summary>What the interface has painted.</summary>
    public PictureCache Pictures { get; }

    public InputState Input { get; } = new();

    public WorldCamera Camera { get; } = new();

    public UiRoot Ui { get; }

    public UiPointer Pointer { get; }

    public InputService Actions { get; }

    public UiStackingService Views { get; }

    public Gallery Gallery { get; }

    /// <summary>The world's systems; the game adds them once its services exist.</summary>
    public GameSystems Systems { get; }

    public AudioService Audio { get; }

    /// <summary>Collects the input since the last frame: from the screen, or from a virtual player.</summary>
    public Action<InputState> Player { get; set; }

    /// <summary>Draws the world, behind the interface.</summary>
    public Action DrawWorld { get; set; } = () => { };

    public void Frame(double elapsedSeconds)
    {
        // Comes first, because the input is stamped with Loop.Now and later steps use Loop.Delta.
        Loop.Begin(elapsedSeconds);
        Input.BeginFrame(Loop.Now);
        Player(Input);
        // Sizes are read anew each frame, before the pointer is updated, so that it meets an
        // interface of the current size.
        Input.WindowSize = screen.Size;
        Camera.WindowSize = screen.Size;
        Ui.DesktopScale = screen.Scale;
        Ui.Resize(screen.Size);
        lifecycle.Update(Input.HasFocus, screen.IsMinimised, screen.Size);
        Pointer.Update(Input);
        Actions.Update(Loop.Delta);
        Loop.ResumeTasks();
        // Callbacks get the elapsed time as it was passed in, while the stage and the systems get
        // Loop.Delta.
        updates.Update((float)elapsedSeconds);
        Stage.Update(Loop.Delta);
        Systems.Update(Loop.Delta);
        // Follows all updates, so that what they changed in the interface is laid out before this
        // frame is drawn.
        Ui.LayOut();
        screen.ShowsHand = Pointer.IsOverPressable;
        // Null unless a text field has the focus, so the caret goes away with it.
        screen.Caret = (Pointer.Focused as TextField)?.Caret;
        screen.Present(draw);
        Loop.End();
    }

    /// <summary>Runs in real time until the player leaves or the game quits.</summary>
    public void Run()
    {
        var clock = System.Diagnostics.Stopwatch.StartNew();
        var last = clock.Elapsed;
        while (!Loop.IsQuitting)
        {
            var now = clock.Elapsed;
            Frame((now - last).TotalSeconds);
            // Takes the reading from before the frame, so the time spent in Frame and in waiting
            // counts towards the next one.
            last = now;
            if (Loop.IsLoading) Loop.AwaitAnswers(PatienceWhileLoading);
            if (screen.IsCloseRequested) Loop.Quit();
        }
    }

    public void Dispose()
    {
        // Systems and scene objects are destroyed while the loop, fonts and screen still exist,
        // since their clean-up may use them. The screen came from the caller but is disposed here,
        // so the caller must not go on using it.
        Loop.Quit();
        Systems.Destroy();
        Stage.Root.Destroy();
        Loop.Dispose();
        Fonts.Dispose();
        screen.Dispose();
    }

    void Draw()
    {
        // The world is drawn first so that the interface covers it, and is left out while a view
        // hides it.
        if (!Views.IsWorldHidden) DrawWorld();
        Ui.Draw(canvas);
        canvas.EndFrame();
    }
}
