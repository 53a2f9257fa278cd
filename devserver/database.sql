-- The small server's database as it is now, for people to read. upgrades.cpp makes it so, and a test compares the two.
--
-- Unless a column says otherwise, times are seconds since 1970, days are numbers like 20261231, and 1 means yes. Lists
-- are texts with commas. `role` is a player. Names like ShopItemType are enumerations in protocol/messages/.

-- ---- Players

-- Who may log in.
CREATE TABLE accounts (
    id INTEGER PRIMARY KEY, name TEXT NOT NULL UNIQUE, salt TEXT NOT NULL,
    digest TEXT NOT NULL);   -- of the password; empty: the computer's members of legions

-- An account has one role, whose id players see.
CREATE TABLE roles (
    id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER NOT NULL UNIQUE REFERENCES accounts,
    name TEXT UNIQUE,                      -- null until the player has chosen it
    lookFace INTEGER NOT NULL DEFAULT 1,   -- the portrait
    sex INTEGER NOT NULL DEFAULT 0,
    headFrame INTEGER NOT NULL DEFAULT 0,         -- the portrait's; 0: the first one
    voicePackage INTEGER NOT NULL DEFAULT 1001,   -- of the announcer
    eyeSkin INTEGER NOT NULL DEFAULT 0,           -- the item of the lamp; 0: the usual one
    switchFlag INTEGER NOT NULL DEFAULT 0,        -- bits; SwitchFlag has their numbers, from 1
    pushSetting INTEGER NOT NULL DEFAULT 0,       -- bits of the client's notifications
    createTime INTEGER NOT NULL DEFAULT 0,        -- when the player chose the name
    money INTEGER NOT NULL DEFAULT 0,             -- gold
    friendFlag INTEGER NOT NULL DEFAULT 0,        -- takes no friend requests
    lastLogout INTEGER NOT NULL DEFAULT 0,
    emoney INTEGER NOT NULL DEFAULT 5000,   -- diamonds
    cmoney INTEGER NOT NULL DEFAULT 5000,   -- pebbles
    goldStone INTEGER NOT NULL DEFAULT 50,
    exp INTEGER NOT NULL DEFAULT 0,   -- since the last level
    level INTEGER NOT NULL DEFAULT 30,
    paid INTEGER NOT NULL DEFAULT 0,             -- in diamonds
    payRewardState INTEGER NOT NULL DEFAULT 0,   -- a FirstRechargeState
    vipRewards INTEGER NOT NULL DEFAULT 0,       -- the claimed ones: bit 0 for VIP level 1
    catchSwitch INTEGER NOT NULL DEFAULT 1,      -- can be met by chance
    welcomed INTEGER NOT NULL DEFAULT 0,         -- has got the first letter
    customLookFace TEXT NOT NULL DEFAULT '',     -- the address of a photo that is used as the portrait
    training INTEGER NOT NULL DEFAULT 0,         -- the last one won
    teachStep INTEGER NOT NULL DEFAULT 10,       -- of the guide
    trainingFlag INTEGER NOT NULL DEFAULT 0);    -- claimed rewards: bit 0 for the first training

-- What lets a role into the lobby after the login.
CREATE TABLE tokens (
    role INTEGER PRIMARY KEY REFERENCES roles,
    digest TEXT NOT NULL,        -- empty after a new password
    expires INTEGER NOT NULL);   -- milliseconds since 1970

-- Players whom the host has banned.
CREATE TABLE bans (role INTEGER PRIMARY KEY REFERENCES roles, until INTEGER NOT NULL);

-- Settings and other texts that the client keeps here.
CREATE TABLE settings (
    role INTEGER NOT NULL REFERENCES roles,
    type INTEGER NOT NULL,      -- a UserSaveSettingDefine
    version INTEGER NOT NULL,   -- grows with each change
    data TEXT NOT NULL, PRIMARY KEY (role, type));

-- The days on which players have come.
CREATE TABLE logins (role INTEGER NOT NULL REFERENCES roles, day INTEGER NOT NULL, PRIMARY KEY (role, day));

-- What players read when they come: keys of texts.
CREATE TABLE notices (id INTEGER PRIMARY KEY, name TEXT NOT NULL, title TEXT NOT NULL, content TEXT NOT NULL);

-- The code with which a player invites others into the game.
CREATE TABLE inviteCodes (role INTEGER PRIMARY KEY REFERENCES roles, code TEXT NOT NULL UNIQUE);

-- Who was invited into the game by whom.
CREATE TABLE invites (role INTEGER PRIMARY KEY REFERENCES roles, invitor INTEGER NOT NULL REFERENCES roles);

-- Rewards claimed for inviting others.
CREATE TABLE inviteRewards (role INTEGER NOT NULL REFERENCES roles, task INTEGER NOT NULL, PRIMARY KEY (role, task));

-- ---- What players own

-- Stacks of items and runes. They keep their ids when they are used up.
CREATE TABLE items (
    id INTEGER PRIMARY KEY AUTOINCREMENT, role INTEGER NOT NULL REFERENCES roles,
    item INTEGER NOT NULL,   -- the id of the item or rune
    count INTEGER NOT NULL,
    kind INTEGER NOT NULL DEFAULT 3,   -- a ShopItemType
    UNIQUE (role, item));

-- Heroes, skins and everything else that a player can have only once.
CREATE TABLE owned (
    role INTEGER NOT NULL REFERENCES roles,
    kind INTEGER NOT NULL,   -- a ShopItemType
    id INTEGER NOT NULL,
    expires INTEGER NOT NULL DEFAULT 0,   -- 0: never
    created INTEGER NOT NULL, PRIMARY KEY (role, kind, id));

-- Pets. Those without a name have that of their kind.
CREATE TABLE pets (
    role INTEGER NOT NULL REFERENCES roles, pet INTEGER NOT NULL, name TEXT NOT NULL,
    level INTEGER NOT NULL DEFAULT 1,
    expires INTEGER NOT NULL,   -- 0: never
    PRIMARY KEY (role, pet));

-- What lasts for a time or for a number of battles, such as more gold.
CREATE TABLE statuses (
    role INTEGER NOT NULL REFERENCES roles,
    type INTEGER NOT NULL,      -- a PropStatusType
    timeBar INTEGER NOT NULL,   -- when it ends, or how many battles are left
    PRIMARY KEY (role, type));

-- Purchases of goods that are limited.
CREATE TABLE bought (
    role INTEGER NOT NULL REFERENCES roles,
    store INTEGER NOT NULL,   -- a GoodsType; 1000: that of legions
    id INTEGER NOT NULL, day INTEGER NOT NULL, count INTEGER NOT NULL);
CREATE INDEX boughtBy ON bought (role);

-- Who has given something to whom.
CREATE TABLE gifts (giver INTEGER NOT NULL REFERENCES roles, taker INTEGER NOT NULL REFERENCES roles);

-- Orders of diamonds that are not paid yet.
CREATE TABLE orders (
    id INTEGER PRIMARY KEY AUTOINCREMENT, role INTEGER NOT NULL REFERENCES roles, product TEXT NOT NULL);

-- Payments that have been credited.
CREATE TABLE receipts (receipt TEXT PRIMARY KEY);

-- Players who have paid in the presale.
CREATE TABLE booked (
    role INTEGER PRIMARY KEY REFERENCES roles,
    taken INTEGER NOT NULL DEFAULT 0);   -- has got the goods

-- ---- Heroes and runes

-- The skin that each hero wears.
CREATE TABLE heroSkins (
    role INTEGER NOT NULL REFERENCES roles, hero INTEGER NOT NULL, skin INTEGER NOT NULL, PRIMARY KEY (role, hero));

-- How well players know their heroes.
CREATE TABLE mastery (
    role INTEGER NOT NULL REFERENCES roles, hero INTEGER NOT NULL, points INTEGER NOT NULL, PRIMARY KEY (role, hero));

-- Items that players recommend for a hero.
CREATE TABLE equipment (
    role INTEGER NOT NULL REFERENCES roles, hero INTEGER NOT NULL,
    items TEXT NOT NULL,      -- a list
    times INTEGER NOT NULL,   -- how often it was changed
    PRIMARY KEY (role, hero));

-- Players' own pages of equipment, as far as they have changed them.
CREATE TABLE equipPages (
    role INTEGER NOT NULL REFERENCES roles, hero INTEGER NOT NULL,
    type INTEGER NOT NULL,   -- 1: for three lanes, 2: for one
    page INTEGER NOT NULL,   -- from 0
    name TEXT NOT NULL DEFAULT '',
    items TEXT NOT NULL DEFAULT '',   -- a list
    PRIMARY KEY (role, hero, type, page));

-- The page of equipment that a player has chosen for a hero.
CREATE TABLE equipPageUsed (
    role INTEGER NOT NULL REFERENCES roles, hero INTEGER NOT NULL,
    pages TEXT NOT NULL,   -- a list: for three lanes, for one
    PRIMARY KEY (role, hero));

-- Pages of runes.
CREATE TABLE pages (
    role INTEGER NOT NULL REFERENCES roles,
    page INTEGER NOT NULL,   -- from 1
    name TEXT NOT NULL,
    skill INTEGER NOT NULL DEFAULT 0,   -- that of the great runes; 0: the first
    PRIMARY KEY (role, page));

-- The runes in these pages.
CREATE TABLE inlaid (
    role INTEGER NOT NULL REFERENCES roles, page INTEGER NOT NULL,
    hole INTEGER NOT NULL,                    -- from 1
    rune INTEGER NOT NULL REFERENCES items,   -- the stack
    PRIMARY KEY (role, page, hole));

-- Draws of runes, for gold and for pebbles.
CREATE TABLE draws (
    role INTEGER NOT NULL REFERENCES roles,
    gold INTEGER NOT NULL,   -- 0: for pebbles
    count INTEGER NOT NULL,
    today INTEGER NOT NULL,   -- draws on that day
    day INTEGER NOT NULL,
    free INTEGER NOT NULL,   -- when the next one costs nothing
    PRIMARY KEY (role, gold));

-- What players have chosen for practice with a hero.
CREATE TABLE practice (
    role INTEGER NOT NULL REFERENCES roles, hero INTEGER NOT NULL, skin INTEGER NOT NULL, runePage INTEGER NOT NULL,
    talent INTEGER NOT NULL, PRIMARY KEY (role, hero));

-- ---- Battles

-- Finished battles.
CREATE TABLE battles (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    record TEXT NOT NULL);   -- JSON: the battleRecord of UserQueryBattleRecordByIdResponse

-- A player's part in a battle.
CREATE TABLE fought (
    role INTEGER NOT NULL REFERENCES roles, battle INTEGER NOT NULL REFERENCES battles,
    mode INTEGER NOT NULL,   -- a RoomType
    day INTEGER NOT NULL, won INTEGER NOT NULL, hero INTEGER NOT NULL,
    score INTEGER NOT NULL,   -- in tenths of a point
    kills INTEGER NOT NULL, deaths INTEGER NOT NULL, assists INTEGER NOT NULL,
    atOnce INTEGER NOT NULL,   -- most kills at once
    serial INTEGER NOT NULL,   -- longest killing streak
    honor INTEGER NOT NULL,    -- bits of EHONORTYPE
    money INTEGER NOT NULL,    -- the gold earned
    exp INTEGER NOT NULL,
    points INTEGER NOT NULL DEFAULT 0,   -- gained on the ladder
    towers INTEGER NOT NULL DEFAULT 0, soldiers INTEGER NOT NULL DEFAULT 0, creatures INTEGER NOT NULL DEFAULT 0,
    smallBosses INTEGER NOT NULL DEFAULT 0, bosses INTEGER NOT NULL DEFAULT 0,
    damage INTEGER NOT NULL DEFAULT 0,   -- damage dealt
    hurt INTEGER NOT NULL DEFAULT 0,     -- damage taken
    skin INTEGER NOT NULL DEFAULT 0,
    page INTEGER NOT NULL DEFAULT 1,   -- of runes
    PRIMARY KEY (role, battle));

-- Points of the ladder.
CREATE TABLE ladder (
    role INTEGER NOT NULL REFERENCES roles, season INTEGER NOT NULL, score INTEGER NOT NULL,
    highest INTEGER NOT NULL,   -- in this season; 0: not played yet
    PRIMARY KEY (role, season));

-- Rewards claimed for levels of the ladder.
CREATE TABLE ladderRewards (
    role INTEGER NOT NULL REFERENCES roles, season INTEGER NOT NULL, level INTEGER NOT NULL,
    PRIMARY KEY (role, season, level));

-- Who has praised whom, and after which battle.
CREATE TABLE praises (
    role INTEGER NOT NULL REFERENCES roles, target INTEGER NOT NULL REFERENCES roles, battle TEXT NOT NULL,
    PRIMARY KEY (role, target, battle));
CREATE INDEX praisesOf ON praises (target);

-- Complaints about players or, without a target, about the game. Each player's last hundred are kept.
CREATE TABLE complaints (
    role INTEGER NOT NULL REFERENCES roles, target INTEGER REFERENCES roles, battle TEXT, reasons TEXT NOT NULL,
    content TEXT NOT NULL, time INTEGER NOT NULL);
CREATE INDEX complaintsBy ON complaints (role);
CREATE TRIGGER lastComplaints AFTER INSERT ON complaints BEGIN
    DELETE FROM complaints WHERE role = NEW.role AND rowid <= (
        SELECT rowid FROM complaints WHERE role = NEW.role ORDER BY rowid DESC LIMIT 1 OFFSET 100);
END;

-- ---- Friends and letters

-- Each friendship has a row for both players.
CREATE TABLE friends (
    role INTEGER NOT NULL REFERENCES roles, friend INTEGER NOT NULL REFERENCES roles,
    focus INTEGER NOT NULL DEFAULT 0,   -- follows the friend
    PRIMARY KEY (role, friend));

-- Open requests. The last hundred to each player are kept.
CREATE TABLE friendRequests (
    role INTEGER NOT NULL REFERENCES roles, asker INTEGER NOT NULL REFERENCES roles, content TEXT NOT NULL,
    PRIMARY KEY (role, asker));
CREATE TRIGGER lastRequests AFTER INSERT ON friendRequests BEGIN
    DELETE FROM friendRequests WHERE role = NEW.role AND rowid <= (
        SELECT rowid FROM friendRequests WHERE role = NEW.role ORDER BY rowid DESC LIMIT 1 OFFSET 100);
END;

-- Answers to requests of players who haven't read them yet.
CREATE TABLE friendReplies (
    role INTEGER NOT NULL REFERENCES roles, other INTEGER NOT NULL REFERENCES roles,
    action INTEGER NOT NULL);   -- a FriendReply

-- Who follows which voice actor.
CREATE TABLE followers (
    role INTEGER NOT NULL REFERENCES roles, actor INTEGER NOT NULL REFERENCES roles, PRIMARY KEY (role, actor));
CREATE INDEX followersOfActor ON followers (actor);

-- Chat messages between two players, until they are read.
CREATE TABLE letters (
    role INTEGER NOT NULL REFERENCES roles, sender INTEGER NOT NULL REFERENCES roles, content TEXT NOT NULL,
    flag INTEGER NOT NULL,   -- a ChatType
    time INTEGER NOT NULL);
CREATE INDEX lettersOf ON letters (role, sender);

-- Letters.
CREATE TABLE mails (
    id INTEGER PRIMARY KEY AUTOINCREMENT, role INTEGER NOT NULL REFERENCES roles,
    sender TEXT NOT NULL,   -- a role; empty: the server
    senderName TEXT NOT NULL, time INTEGER NOT NULL, title TEXT NOT NULL, content TEXT NOT NULL,
    command TEXT NOT NULL,   -- the letter's purpose, a word per line: see lobby/mail/email_data.h
    box INTEGER NOT NULL,    -- an EmailTag
    read INTEGER NOT NULL DEFAULT 0);
CREATE INDEX mailsOf ON mails (role);

-- What is attached to letters.
CREATE TABLE mailGoods (
    mail INTEGER NOT NULL REFERENCES mails ON DELETE CASCADE,
    kind INTEGER NOT NULL,   -- a ShopItemType
    id INTEGER NOT NULL, count INTEGER NOT NULL);
CREATE INDEX goodsOfMail ON mailGoods (mail);

-- ---- Nameplates, achievements and medals

-- What players show of themselves.
CREATE TABLE nameplates (
    role INTEGER PRIMARY KEY REFERENCES roles, frame INTEGER NOT NULL DEFAULT 181000,
    signature TEXT NOT NULL DEFAULT '',
    interests TEXT NOT NULL DEFAULT '',     -- a list
    decorations TEXT NOT NULL DEFAULT '',   -- a list in the order of their places; 0: none
    headgear INTEGER NOT NULL DEFAULT 0,
    auth INTEGER NOT NULL DEFAULT 0,   -- a SocietyType
    voice TEXT NOT NULL DEFAULT '');   -- the address of a voice actor's recording

-- Photos of players.
CREATE TABLE photos (
    id INTEGER PRIMARY KEY AUTOINCREMENT, role INTEGER NOT NULL REFERENCES roles,
    head INTEGER NOT NULL,   -- 1: for the portrait, 0: on the wall
    url TEXT NOT NULL);
CREATE INDEX photosOf ON photos (role);

-- Rewards claimed for the nameplate's score.
CREATE TABLE scoreRewards (
    role INTEGER NOT NULL REFERENCES roles, reward INTEGER NOT NULL, PRIMARY KEY (role, reward));

-- The best that a player has reached for each achievement.
CREATE TABLE achieved (
    role INTEGER NOT NULL REFERENCES roles, achievement INTEGER NOT NULL, best INTEGER NOT NULL,
    PRIMARY KEY (role, achievement));

-- Rewards claimed for achievements.
CREATE TABLE achievementRewards (
    role INTEGER NOT NULL REFERENCES roles, achievement INTEGER NOT NULL, level INTEGER NOT NULL,
    type INTEGER NOT NULL, points INTEGER NOT NULL, PRIMARY KEY (role, achievement, level));

-- Players' medals.
CREATE TABLE medals (
    role INTEGER NOT NULL REFERENCES roles, medal INTEGER NOT NULL, time INTEGER NOT NULL,
    place INTEGER NOT NULL DEFAULT 0,   -- on the nameplate, from 1; 0: none
    PRIMARY KEY (role, medal));

-- ---- Tasks, activities and draws

-- Rewards claimed for tasks.
CREATE TABLE tasksTaken (
    role INTEGER NOT NULL REFERENCES roles,
    day INTEGER NOT NULL,   -- like 202612 for tasks of a month, 0 for those that never return
    task INTEGER NOT NULL, PRIMARY KEY (role, day, task));

-- Rewards claimed from activities.
CREATE TABLE activityRewards (
    role INTEGER NOT NULL REFERENCES roles, activity INTEGER NOT NULL,
    entry INTEGER NOT NULL,   -- such as the level that it is for
    day INTEGER NOT NULL,     -- 0 if the entry doesn't return every day
    times INTEGER NOT NULL, PRIMARY KEY (role, activity, entry, day));

-- Rewards for advertisements.
CREATE TABLE adRewards (
    role INTEGER NOT NULL REFERENCES roles, day INTEGER NOT NULL, times INTEGER NOT NULL, PRIMARY KEY (role, day));

-- Draws in the gold store, and draws of new heroes and skins.
CREATE TABLE lotteries (
    role INTEGER NOT NULL REFERENCES roles,
    lottery INTEGER NOT NULL,   -- a ShopRewardType
    today INTEGER NOT NULL,     -- draws on that day
    day INTEGER NOT NULL, luck INTEGER NOT NULL, PRIMARY KEY (role, lottery));

-- Who has won the jackpot of the gold store.
CREATE TABLE jackpots (
    period INTEGER PRIMARY KEY, role INTEGER NOT NULL REFERENCES roles, diamonds INTEGER NOT NULL,
    time INTEGER NOT NULL);

-- The current jackpot: a single row.
CREATE TABLE jackpot (
    draws INTEGER NOT NULL);   -- since it was last won

-- Turns of the lucky dial.
CREATE TABLE dialed (
    role INTEGER NOT NULL REFERENCES roles, time INTEGER NOT NULL,
    prize INTEGER NOT NULL);   -- its place on the dial, from 0
CREATE INDEX dialedBy ON dialed (role);

-- ---- Games

-- How far players are with the lucky shot.
CREATE TABLE shooter (
    role INTEGER PRIMARY KEY REFERENCES roles,
    goals INTEGER NOT NULL,   -- in this month
    draws INTEGER NOT NULL,   -- so far
    day INTEGER NOT NULL,
    today INTEGER NOT NULL,   -- draws on that day
    won INTEGER NOT NULL);    -- bits: the great prizes

-- How far players are on the dice board.
CREATE TABLE diceBoard (
    role INTEGER PRIMARY KEY REFERENCES roles, place INTEGER NOT NULL,
    dice INTEGER NOT NULL,      -- that are left
    doubled INTEGER NOT NULL,   -- prizes count twice until the end of the round
    day INTEGER NOT NULL,
    bought INTEGER NOT NULL,      -- dice on that day
    exchanged INTEGER NOT NULL,   -- has got the skin for star shards
    tasks INTEGER NOT NULL);      -- bits: those whose dice were claimed on that day

-- What players have for bets.
CREATE TABLE betTokens (role INTEGER PRIMARY KEY REFERENCES roles, count INTEGER NOT NULL);

-- Bets on matches and championships.
CREATE TABLE bets (
    id INTEGER PRIMARY KEY AUTOINCREMENT, role INTEGER NOT NULL REFERENCES roles,
    playing INTEGER NOT NULL,          -- a match, like 202612310, or a championship, by its Monday
    guess INTEGER NOT NULL,            -- a team, or a BetOutcome
    jeton INTEGER NOT NULL,            -- tokens
    odds INTEGER NOT NULL,             -- in hundredths
    over INTEGER NOT NULL DEFAULT 0,   -- was paid out
    day INTEGER NOT NULL DEFAULT 0);
CREATE INDEX betsOn ON bets (playing, guess);
CREATE INDEX betsOf ON bets (role);

-- What players read about their bets, with numbers as above. Each player's last hundred are kept.
CREATE TABLE betRecords (
    id INTEGER PRIMARY KEY AUTOINCREMENT, role INTEGER NOT NULL REFERENCES roles, playing INTEGER NOT NULL,
    guess INTEGER NOT NULL, jeton INTEGER NOT NULL, odds INTEGER NOT NULL,
    won INTEGER NOT NULL,   -- tokens
    over INTEGER NOT NULL, time INTEGER NOT NULL,
    first INTEGER NOT NULL,   -- the first team's goals
    second INTEGER NOT NULL);
CREATE INDEX betRecordsOf ON betRecords (role);
CREATE TRIGGER lastBetRecords AFTER INSERT ON betRecords BEGIN
    DELETE FROM betRecords WHERE role = NEW.role AND id <= (
        SELECT id FROM betRecords WHERE role = NEW.role ORDER BY id DESC LIMIT 1 OFFSET 100);
END;

-- Goods in the shop for tokens.
CREATE TABLE betGoods (
    role INTEGER NOT NULL REFERENCES roles, goods INTEGER NOT NULL,
    times INTEGER NOT NULL DEFAULT 0,   -- how often the player has bought them
    alert INTEGER NOT NULL DEFAULT 0,   -- wants to be reminded of them
    PRIMARY KEY (role, goods));

-- ---- Battle teams and tournaments

-- Battle teams.
CREATE TABLE teams (
    id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL UNIQUE COLLATE NOCASE,
    short TEXT NOT NULL UNIQUE COLLATE NOCASE, medal INTEGER NOT NULL, announcement TEXT NOT NULL DEFAULT '',
    recruits INTEGER NOT NULL DEFAULT 0,        -- looks for members
    wantedLevel INTEGER NOT NULL DEFAULT 0,     -- of the ladder
    wantedPositions TEXT NOT NULL DEFAULT '',   -- a list
    notice TEXT NOT NULL DEFAULT '',            -- for players who look for a team
    noticeFixed INTEGER NOT NULL DEFAULT 0);    -- can't be changed until then

-- Members of battle teams.
CREATE TABLE teamMembers (
    role INTEGER PRIMARY KEY REFERENCES roles, team INTEGER NOT NULL REFERENCES teams,
    title INTEGER NOT NULL,   -- a TeamMemberStatus
    mainPosition INTEGER NOT NULL DEFAULT 0, secondPosition INTEGER NOT NULL DEFAULT 0,
    time INTEGER NOT NULL,                -- when the player joined
    battles INTEGER NOT NULL DEFAULT 0,   -- in tournaments
    won INTEGER NOT NULL DEFAULT 0);
CREATE INDEX membersOfTeam ON teamMembers (team);

-- Players who are invited into a battle team.
CREATE TABLE teamInvitations (
    role INTEGER NOT NULL REFERENCES roles, team INTEGER NOT NULL REFERENCES teams ON DELETE CASCADE,
    inviter INTEGER NOT NULL REFERENCES roles, PRIMARY KEY (role, team, inviter));

-- Players who apply to a battle team, or whom somebody recommends.
CREATE TABLE teamApplications (
    role INTEGER NOT NULL REFERENCES roles, team INTEGER NOT NULL REFERENCES teams ON DELETE CASCADE,
    time INTEGER NOT NULL, letter TEXT NOT NULL DEFAULT '', letterRead INTEGER NOT NULL DEFAULT 0,
    recommender TEXT NOT NULL DEFAULT '',   -- a role; empty: none
    otherLetter TEXT NOT NULL DEFAULT '',   -- that of the recommender
    otherLetterRead INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (role, team));

-- Tournaments. Their times are milliseconds since 1970.
CREATE TABLE cups (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    kind INTEGER NOT NULL,   -- its id for clients
    opened INTEGER NOT NULL, signEnd INTEGER NOT NULL,
    next INTEGER NOT NULL DEFAULT 0,        -- when it continues; 0: not known yet
    signedUp TEXT NOT NULL DEFAULT '',      -- a list of teams
    rewarded INTEGER NOT NULL DEFAULT 1);   -- the prizes were sent

-- Matches of tournaments. Their times are milliseconds since 1970.
CREATE TABLE cupMatches (
    cup INTEGER NOT NULL REFERENCES cups,
    place INTEGER NOT NULL,   -- in the order in which they began, from 0
    step INTEGER NOT NULL,    -- 8, 4, then 2 for the third place and 1 for the first
    first INTEGER NOT NULL,   -- a team; below 0: one of the computer's
    second INTEGER NOT NULL, start INTEGER NOT NULL,
    winner INTEGER NOT NULL,    -- 0 or 1; -1: not over yet
    givenUp INTEGER NOT NULL,   -- the other team didn't come, or left
    firstKills INTEGER NOT NULL, secondKills INTEGER NOT NULL,
    record INTEGER NOT NULL,   -- of `battles`; 0: none
    PRIMARY KEY (cup, place));

-- ---- Legions

-- Legions, also those that are still being founded.
CREATE TABLE legions (
    id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL UNIQUE, medal INTEGER NOT NULL, manifesto TEXT NOT NULL,
    announcement TEXT NOT NULL DEFAULT '', qq TEXT NOT NULL DEFAULT '', wx TEXT NOT NULL DEFAULT '',
    level INTEGER NOT NULL DEFAULT 1,
    funds INTEGER NOT NULL DEFAULT 0,   -- in diamonds
    formed INTEGER NOT NULL DEFAULT 0,
    until INTEGER NOT NULL,                -- when enough players must have agreed to found it
    ladder INTEGER NOT NULL DEFAULT 0,     -- the level that applicants need
    switches INTEGER NOT NULL DEFAULT 0,   -- bits of LegionSwitchFlagTag
    signs INTEGER NOT NULL DEFAULT 0,      -- members who have signed in on that day
    signDay INTEGER NOT NULL DEFAULT 0,
    active INTEGER NOT NULL DEFAULT 0);   -- all activity, also of former members
CREATE INDEX foundedLegions ON legions (until) WHERE formed = 0;

-- Members of legions.
CREATE TABLE legionMembers (
    role INTEGER PRIMARY KEY REFERENCES roles, legion INTEGER NOT NULL REFERENCES legions,
    title INTEGER NOT NULL,   -- a LegionJobType
    joined INTEGER NOT NULL,
    gold INTEGER NOT NULL DEFAULT 0,       -- legion coins
    active INTEGER NOT NULL DEFAULT 0,     -- all activity in this legion
    week INTEGER NOT NULL DEFAULT 0,       -- activity in that week
    lastWeek INTEGER NOT NULL DEFAULT 0,   -- and in the one before
    weekNumber INTEGER NOT NULL,           -- weeks since 1970
    rewards INTEGER NOT NULL DEFAULT 0,    -- bits: those claimed for last week
    signDay INTEGER NOT NULL DEFAULT 0,
    mails INTEGER NOT NULL DEFAULT 0,       -- to all members in that week
    refreshed INTEGER NOT NULL DEFAULT 0,   -- how often the member's shop was, on refreshDay
    refreshDay INTEGER NOT NULL DEFAULT 0,
    day INTEGER NOT NULL DEFAULT 0,          -- days since 1970
    today INTEGER NOT NULL DEFAULT 0,        -- activity on that day
    yesterday INTEGER NOT NULL DEFAULT 0);   -- and on the one before
CREATE INDEX membersOfLegion ON legionMembers (legion);

-- What is kept for players who have left their legion, until they join another.
CREATE TABLE legionPurses (
    role INTEGER PRIMARY KEY REFERENCES roles, gold INTEGER NOT NULL, signDay INTEGER NOT NULL,
    refreshed INTEGER NOT NULL, refreshDay INTEGER NOT NULL);

-- Players who apply to a legion.
CREATE TABLE legionApplications (
    role INTEGER NOT NULL REFERENCES roles, legion INTEGER NOT NULL REFERENCES legions,
    invitor INTEGER NOT NULL,   -- the member who has invited the player; 0: none
    time INTEGER NOT NULL, PRIMARY KEY (role, legion));

-- Players who are invited into a legion.
CREATE TABLE legionInvitations (
    role INTEGER NOT NULL REFERENCES roles, legion INTEGER NOT NULL, inviter INTEGER NOT NULL REFERENCES roles,
    founding INTEGER NOT NULL DEFAULT 0,   -- to help found it
    PRIMARY KEY (role, legion, inviter));

-- What has happened in a legion.
CREATE TABLE legionLog (
    legion INTEGER NOT NULL, line TEXT NOT NULL,
    donation INTEGER NOT NULL);   -- is about diamonds for its funds
CREATE INDEX logOfLegion ON legionLog (legion);

-- Red envelopes.
CREATE TABLE envelopes (
    id INTEGER PRIMARY KEY AUTOINCREMENT, legion INTEGER NOT NULL, sender INTEGER NOT NULL REFERENCES roles,
    kind INTEGER NOT NULL,   -- a LuckyMoneyType
    shares INTEGER NOT NULL,
    money INTEGER NOT NULL,   -- in all shares together
    content TEXT NOT NULL,
    level INTEGER NOT NULL,   -- that members need to take a share, and so are the next two
    ladder INTEGER NOT NULL, activity INTEGER NOT NULL, time INTEGER NOT NULL,
    over INTEGER NOT NULL DEFAULT 0);   -- what was left has been returned
CREATE INDEX envelopesOf ON envelopes (legion);
CREATE INDEX envelopesBy ON envelopes (sender);
CREATE INDEX openEnvelopes ON envelopes (time) WHERE NOT over;

-- Shares that were taken from red envelopes.
CREATE TABLE envelopeShares (
    envelope INTEGER NOT NULL REFERENCES envelopes, role INTEGER NOT NULL REFERENCES roles, money INTEGER NOT NULL,
    time INTEGER NOT NULL, reply TEXT NOT NULL DEFAULT '', PRIMARY KEY (envelope, role));
