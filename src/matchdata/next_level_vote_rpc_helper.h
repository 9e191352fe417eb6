#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/rooms/scene_photon_behavior.h"
#include "engine/base/event.h"
#include "room/room_calls.h"

namespace game {

// The vote for the next level. Every client counts the votes by itself as the room's server passes them on,
// in one order with the end of the vote: all come to the same result, whoever joins late or becomes master.
class NextLevelVoteRpcHelper : public ScenePhotonBehavior<NextLevelVoteRpcHelper>, public RoomCallTarget {
public:
    // Votes for a level. The first vote of the local player counts, once it has come back; further ones
    // aren't sent.
    void VoteNextLevel(const std::string& levelName);
    // Asks everybody to count no further votes. Called by the master.
    void StopVoting();

    // Whether votes are still counted.
    bool VoteInProgress() const { return voteInProgress; }
    int GetVotesCount(const std::string& levelName) const;
    bool IsLocalPlayerVoted(const std::string& levelName) const;
    // The levels with the most votes, in the order of their first ones. Empty without votes.
    std::vector<std::string> GetWinnerLevels() const;
    // Called after each vote that counts.
    Action<const RoomPlayer&, const std::string&> OnVoteHandler;

    const RoomCalls& Calls() const override;
    void Initialize() override;
    void OnReturnToPool() override;

private:
    void VoteNextLevelViaServer(const std::string& levelName, const RoomMessageInfo& info);
    void StopVotingViaServer() { voteInProgress = false; }
    using Vote = std::pair<RoomPlayer, std::string>;
    const std::string* FindVote(const RoomPlayer& player) const;
    // The levels of the votes that count, in their order: not those of players who have left. They may come back
    // as somebody new and vote again, and who came later never heard of them.
    std::vector<std::string> CountedVotes() const;

    std::vector<Vote> votes;
    bool voteInProgress = true;
    bool stopVotingSent = false;
    bool localVoteSent = false;
};

}  // namespace game
