using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Strollers;

/// <summary>The islanders, out for a walk. They only please the eye: nothing else in the game knows of them.</summary>
sealed class StrollersFeature : IFeature
{
    /// <summary>Their views, each of which is also the key of a model.</summary>
    public static readonly string[] Looks =
    [
        "person/girl", "person/farmer", "person/man", "person/woman", "person/boy", "person/grandmother",
        "person/baker", "person/fisher",
    ];

    public void AddTo(GameSetup game)
    {
        foreach (var key in Looks) game.View(key, () => CreateView(key));
        game.Service(new Footways());
        game.System<FootwayUpdateSystem>();
        game.System<StrollerSpawnSystem>();
        game.System<StrollSystem>();
        game.System<MeetingSystem>();
    }

    static ModelObject CreateView(string key)
    {
        var body = new ModelObject { Key = key, Still = false };
        body.Add(new SceneObjectEntityLink());
        body.Add(new ComponentRegister<ModelObject>(body));
        return body;
    }
}
