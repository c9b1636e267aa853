namespace Velmora.Services;

/// <summary>What the rules may know of the links by which players invite others.</summary>
public interface IInvitations
{
    /// <summary>Whether somebody has followed a link that this player has sent out.</summary>
    bool HasInvited(ulong inviter, ulong guest) => false;

    /// <summary>When the player last sent one out; 0 for never.</summary>
    long LastInvitation(ulong inviter) => 0;
}
