#pragma once

// What client and lobby must agree on besides their messages: how many there can be of something, the level
// from which on players may use it, and numbers that stand for something else. Kinds, states and ids are in
// messages/*.ids.

// The seats of a room: those of camp A, those of camp B, and the referees. Where two teams of a tournament
// gather, each camp also has substitutes.
constexpr int seatsPerCamp = 5, playerSeats = 2 * seatsPerCamp, refereeSeats = 2, substitutesPerCamp = 4;
constexpr int pageRoomCount = 5;   // in the list of rooms

// Players, and what they show of themselves
constexpr int maxPlayerLevel = 30;
constexpr int maxMedals = 3, maxInterests = 3, maxDecorations = 4, maxWallPhotos = 6;
constexpr int maxSignatureLength = 100;
constexpr int photoHead = 1000;         // in place of a portrait's number: the player's own photo
constexpr int loginStreakHero = 1012;   // the reward for coming seven days in a row
constexpr int rankedPlaces = 100;       // in each ranking

// So many messages from one player to another are kept: by the lobby while they are unread, and by the
// client.
constexpr int maxPrivateMessages = 30;

// Legions
constexpr int legionLevel = 8;   // of the player; below it, the client shows no legions
constexpr int membersToFound = 5;
constexpr int minWeeklyActivity = 1000;   // of a member, for rewards and a place in the legion's ranking

// Runes. The id of a rune is that of the level before, plus the step.
constexpr int highestRuneLevel = 5, runeLevelIdStep = 10;
constexpr int runeHoles = 30, freeRunePages = 3, maxRunePageNameLength = 8;

constexpr int diySkillSettingCount = 4;   // pages of skill buttons, stored as DiySkillPage_1 and so on

// Accounts of channels with higher numbers belong to other platforms, and only these can check them.
constexpr int lastOwnChannel = 1000;

constexpr int utcMarker = 24;   // the time zone of a lobby in UTC, as 0 means that it isn't known
