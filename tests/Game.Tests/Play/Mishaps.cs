using Kestrel.Tidewood.Game.Network;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>The game has gone from one moment to the next, in the middle of something.</summary>
sealed class GameKilledException : Exception;

/// <summary>Loses answers, restarts the server and kills the game, again and again, from one seed.</summary>
sealed class Mishaps(TestIsland island, int seed)
{
    const int Patience = 20;

    readonly Random random = new(seed);
    int framesLeft, silentFrames;
    bool kills, isCut;

    /// <summary>How many there were.</summary>
    public int Count { get; private set; }

    /// <summary>From now on, until the game is started anew.</summary>
    public void Begin()
    {
        framesLeft = Next();
        (silentFrames, isCut) = (0, false);
        island.Player.Ticked = seconds =>
        {
            island.Server.Advance(seconds);
            Tick();
        };
    }

    public void End()
    {
        if (silentFrames > 0) CutWire();
        island.Player.Ticked = island.Server.Advance;
        if (isCut) island.Player.Until(() => !IsConnected);
        NoticeCut();
        island.Player.Until(() => IsConnected);
    }

    bool IsConnected => island.Get<INetworkService>().IsConnected.Current;

    int Next() => random.Next(20, 200);

    void Tick()
    {
        if (isCut) NoticeCut();
        else if (silentFrames > 0) EndSilence();
        else if (--framesLeft <= 0)
        {
            Count++;
            framesLeft = Next();
            if (random.Next(4) > 0) BeginSilence();
            else
            {
                island.Player.WaitsForOutsideWork = false;
                island.Server.Restart();
                isCut = true;
            }
        }
    }

    /// <summary>The server does what it is asked, but its answer doesn't arrive.</summary>
    void BeginSilence()
    {
        kills = random.Next(3) == 0;
        silentFrames = Patience;
        island.Wire.IsSilent = true;
        island.Player.WaitsForOutsideWork = false;
    }

    void EndSilence()
    {
        if (!island.Wire.HoldsAnswer() && --silentFrames > 0) return;
        CutWire();
        if (kills) throw new GameKilledException();
    }

    void CutWire()
    {
        silentFrames = 0;
        island.Wire.Cut();
        island.Wire.IsSilent = false;
        isCut = true;
    }

    /// <summary>Until the game knows of it, nothing that it waits for will come.</summary>
    void NoticeCut()
    {
        if (IsConnected) return;
        isCut = false;
        island.Player.WaitsForOutsideWork = true;
    }
}
