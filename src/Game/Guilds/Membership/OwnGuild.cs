using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <summary>The record of the player's guild, its league and its counters.</summary>
sealed class OwnGuild : GameService
{
    readonly Dictionary<int, GuildActionCounterParam> counters = [];

    public GuildParam? Record { get; private set; }

    public bool IsPartial { get; private set; }

    /// <summary>The member who would follow the leader, as of the last answer; 0 for nobody.</summary>
    public long HeirId { get; set; }

    /// <summary>So many seconds of probation begin with the next guild, as of the last answer.</summary>
    public int NextProbation { get; set; }

    /// <summary>A record that is <see cref="IsPartial"/> doesn't tell.</summary>
    public bool IsFull => Record is { MemberLimit: > 0 } guild && guild.MemberCount >= guild.MemberLimit;

    /// <summary>It outlasts the membership.</summary>
    public LeagueParam? League { get; private set; }

    IGuildMemberManagement Members => Get<IGuildMemberManagement>();

    public bool Is(long guildId) => Record?.GuildId == guildId;

    /// <summary>Announces the record if it differs.</summary>
    public void Set(GuildParam? guild)
    {
        if (guild is null)
        {
            if (Record is not null) Lose();
        }
        else if (Replace(guild, isPartial: false)) Announce();
    }

    /// <summary>The same, with a complete list of members: listeners to either see both.</summary>
    public void Set(GuildParam guild, IReadOnlyList<GuildMemberParam> members, bool isPartial = false)
    {
        var differs = Replace(guild, isPartial);
        Members.SetCurrentMembers(members);
        if (differs) Announce();
    }

    /// <summary>Takes the guild that was founded or joined. Its flow announces it.</summary>
    public void Enter(GuildParam guild, IReadOnlyList<GuildMemberParam> members)
    {
        Replace(guild, isPartial: false);
        Members.SetCurrentMembers(members);
    }

    /// <summary>The one step for every way out of a guild.</summary>
    public void Lose()
    {
        Forget();
        Get<IGuildInventoryService>().Replace([]);
        Get<GuildGround>().Close();
        Announce();
    }

    public void Announce() => Events.SendEvent(new GuildUpdatedEvent());

    public void SetMemberCount(int count)
    {
        if (Record is null) return;
        Record.MemberCount = count;
        Announce();
    }

    public void SetLeague(LeagueParam league)
    {
        League = league;
        Events.SendEvent(new GuildLeagueUpdatedEvent());
    }

    public void SetCounters(IEnumerable<GuildActionCounterParam> told)
    {
        foreach (var counter in told) counters[counter.ActionCounterId] = counter;
    }

    /// <summary>Seconds until the guild may do it again; 0 if it may now.</summary>
    public int GetWait(GuildActionCounterType type) =>
        counters.TryGetValue(type.Id.Value, out var counter) && counter.Counter >= type.Counter
            ? Math.Max(0, counter.ResetTime - Get<ITimeService>().CurrentUtcTimestampInt)
            : 0;

    protected override void Initialize() => Events.AddListener<GuildMemberUpdatedEvent>(changed =>
    {
        var self = Get<IPlayerService>().PlayerId.Current;
        if (changed.MemberPlayerId == self && !Members.TryGetMemberInfoById(self, out _)) Set(null);
    });

    /// <summary>Whether it differs. The items and buildings of another guild have come with its answer.</summary>
    bool Replace(GuildParam guild, bool isPartial)
    {
        if (!Is(guild.GuildId)) Forget();
        var differs = !guild.Equals(Record);
        Record = guild;
        IsPartial = isPartial;
        return differs;
    }

    void Forget()
    {
        if (Record is not { } lost) return;
        Record = null;
        IsPartial = false;
        counters.Clear();
        Members.SetCurrentMembers([]);
        Events.SendEvent(new GuildLostEvent(lost.GuildId));
    }
}
