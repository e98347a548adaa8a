using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>The settings that a request asks for. Nothing of them is checked yet.</summary>
sealed record GuildChoice(
    string Language, GuildJoinPolicyType JoinPolicy, int MinJoinLevel, string Description, string Country,
    Emblem Emblem, string Notice = "")
{
    public static GuildChoice Of(CreateGuildCheckRequest request) => new(
        request.Language, request.JoinPolicy, request.MinJoinLevel, request.Description, request.CountryCode,
        new(request.Icon, request.Border, request.Pattern, request.Color));

    public static GuildChoice Of(CreateGuildRequest request) => new(
        request.Language, request.JoinPolicy, request.MinJoinLevel, request.Description, request.CountryCode,
        new(request.Icon, request.Border, request.Pattern, request.Color));

    public static GuildChoice Of(UpdateGuildRequest request) => new(
        request.Language, request.JoinPolicy, request.MinJoinLevel, request.Description, request.CountryCode,
        new(request.Icon, request.Border, request.Pattern, request.Color), request.InternalNotice);

    public void ApplyTo(GuildProfile profile)
    {
        profile.Language = Language;
        profile.JoinPolicy = JoinPolicy;
        profile.MinJoinLevel = MinJoinLevel;
        profile.Description = Description;
        profile.Notice = Notice;
        profile.Country = Country;
        profile.Emblem = Emblem;
    }
}
