using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>What a feature brings along besides behaviour. A key that is taken twice stops the start.</summary>
public static class AssetSetup
{
    /// <summary>A tree of scene objects that entities show by its key.</summary>
    public static void View(this GameSetup game, string key, Func<SceneObject> create) =>
        game.Get<Templates>().Register(key, create);

    public static void Model(this GameSetup game, string key, Action<MeshBuilder> shape) =>
        game.Get<ModelLibrary>().Add(key, shape);

    public static void Models(this GameSetup game, Action<ModelLibrary> addTo) => addTo(game.Get<ModelLibrary>());

    /// <summary>For a sound that varies, loops or fades. A plain recording is found by its name.</summary>
    public static void Sound(this GameSetup game, string name, AudioAsset sound) =>
        game.Get<SoundLibrary>().Add(name, sound);

    public static void InputMap(this GameSetup game, InputMap map) => game.Get<InputService>().AddMap(map);

    /// <summary>Claims a key of this machine's or the server's store, so that no other feature writes it.</summary>
    public static void SavedKey<T>(this GameSetup game, Setting<T> setting)
    {
        if (game.All<SavedKey>().Contains(new(setting.Key)))
            throw new InvalidOperationException($"The key {setting.Key} is saved by two features.");
        game.Add(new SavedKey(setting.Key));
    }

    /// <summary>Something that this feature needs of the content. The content test runs it with all others.</summary>
    public static void ContentCheck(this GameSetup game, ContentRule rule) => game.Add(rule);
}

sealed record SavedKey(string Key);
