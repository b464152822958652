using LastCamp.Service.People;
using LastCamp.Service.Voices;

namespace LastCamp.Service.Gathering;

// Who hears whom: in a battle those of one's camp and rivals who are near, outside one's team.
sealed partial class Lobby
{
    void SeatVoices() => voices.Seat([.. players.Values.Where(static player => player.IsHere)
        .Select(static player => new Seat(VoiceOf(player), player.VoiceSecret, [.. HearersOf(player).Select(VoiceOf)]))]);

    static IEnumerable<Player> HearersOf(Player speaker)
    {
        IEnumerable<Player> near = speaker.Battle is { } battle ? battle.CampOf(speaker).Concat(battle.RivalsNear(speaker)) : speaker.Team?.Members.Where(static mate => mate.Battle is null) ?? [];
        return near.Where(hearer => hearer != speaker && hearer.IsHere);
    }

    static ulong VoiceOf(Player player) => ulong.Parse(player.Uid);
}
