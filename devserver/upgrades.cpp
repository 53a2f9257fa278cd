#include "devserver/database.h"

namespace DevServer {
// A file stores how many of these it has had. Add a change at the end, and its result to database.sql.
constexpr const char* upgrades[] = {
    // Players see role ids, so these begin at 1001 instead of 1.
    R"(
CREATE TABLE IF NOT EXISTS accounts (
    id INTEGER PRIMARY KEY, name TEXT NOT NULL UNIQUE, salt TEXT NOT NULL, digest TEXT NOT NULL);
CREATE TABLE IF NOT EXISTS roles (
    id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER NOT NULL UNIQUE REFERENCES accounts,
    name TEXT UNIQUE, lookFace INTEGER NOT NULL DEFAULT 1, sex INTEGER NOT NULL DEFAULT 0,
    headFrame INTEGER NOT NULL DEFAULT 0, voicePackage INTEGER NOT NULL DEFAULT 1001,
    eyeSkin INTEGER NOT NULL DEFAULT 0, switchFlag INTEGER NOT NULL DEFAULT 0,
    pushSetting INTEGER NOT NULL DEFAULT 0, createTime INTEGER NOT NULL DEFAULT 0);
CREATE TABLE IF NOT EXISTS tokens (
    role INTEGER PRIMARY KEY REFERENCES roles, digest TEXT NOT NULL, expires INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS settings (
    role INTEGER NOT NULL REFERENCES roles, type INTEGER NOT NULL, version INTEGER NOT NULL, data TEXT NOT NULL,
    PRIMARY KEY (role, type));
INSERT INTO sqlite_sequence (name, seq) SELECT 'roles', 1000
    WHERE NOT EXISTS (SELECT 1 FROM sqlite_sequence WHERE name = 'roles');
)",
    R"(
ALTER TABLE roles ADD COLUMN money INTEGER NOT NULL DEFAULT 0;
CREATE TABLE notices (
    id INTEGER PRIMARY KEY, name TEXT NOT NULL, title TEXT NOT NULL, content TEXT NOT NULL);
INSERT INTO notices (name, title, content) VALUES
    ('Welcome', 'A server of your own', 'Nobody but you and those whom you invite plays here.');
CREATE TABLE inviteCodes (role INTEGER PRIMARY KEY REFERENCES roles, code TEXT NOT NULL UNIQUE);
CREATE TABLE invites (role INTEGER PRIMARY KEY REFERENCES roles, invitor INTEGER NOT NULL REFERENCES roles);
CREATE TABLE praises (
    role INTEGER NOT NULL REFERENCES roles, target INTEGER NOT NULL REFERENCES roles, battle TEXT NOT NULL,
    PRIMARY KEY (role, target, battle));
CREATE TABLE complaints (
    role INTEGER NOT NULL REFERENCES roles, target INTEGER REFERENCES roles, battle TEXT, reasons TEXT NOT NULL,
    content TEXT NOT NULL, time INTEGER NOT NULL);
CREATE TABLE equipment (
    role INTEGER NOT NULL REFERENCES roles, hero INTEGER NOT NULL, items TEXT NOT NULL, times INTEGER NOT NULL,
    PRIMARY KEY (role, hero));
CREATE TABLE adRewards (
    role INTEGER NOT NULL REFERENCES roles, day INTEGER NOT NULL, times INTEGER NOT NULL, PRIMARY KEY (role, day));
)",
    // Each friendship has a row per player. Requests wait for an answer, and answers for the player who
    // asked.
    R"(
ALTER TABLE roles ADD COLUMN friendFlag INTEGER NOT NULL DEFAULT 0;
ALTER TABLE roles ADD COLUMN lastLogout INTEGER NOT NULL DEFAULT 0;
CREATE TABLE friends (
    role INTEGER NOT NULL REFERENCES roles, friend INTEGER NOT NULL REFERENCES roles,
    focus INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (role, friend));
CREATE TABLE friendRequests (
    role INTEGER NOT NULL REFERENCES roles, asker INTEGER NOT NULL REFERENCES roles, content TEXT NOT NULL,
    PRIMARY KEY (role, asker));
CREATE TABLE friendReplies (
    role INTEGER NOT NULL REFERENCES roles, other INTEGER NOT NULL REFERENCES roles, action INTEGER NOT NULL);
)",
    R"(
CREATE TABLE items (
    id INTEGER PRIMARY KEY AUTOINCREMENT, role INTEGER NOT NULL REFERENCES roles, item INTEGER NOT NULL,
    count INTEGER NOT NULL, UNIQUE (role, item));
CREATE TABLE statuses (
    role INTEGER NOT NULL REFERENCES roles, type INTEGER NOT NULL, timeBar INTEGER NOT NULL,
    PRIMARY KEY (role, type));
CREATE TABLE pets (
    role INTEGER NOT NULL REFERENCES roles, pet INTEGER NOT NULL, name TEXT NOT NULL,
    level INTEGER NOT NULL DEFAULT 1, expires INTEGER NOT NULL, PRIMARY KEY (role, pet));
)",
    R"(
CREATE TABLE heroSkins (
    role INTEGER NOT NULL REFERENCES roles, hero INTEGER NOT NULL, skin INTEGER NOT NULL,
    PRIMARY KEY (role, hero));
)",
    // Balances; stacks of runes next to those of items; and things owned permanently or until they expire,
    // with the kinds of goods.h.
    R"(
ALTER TABLE roles ADD COLUMN emoney INTEGER NOT NULL DEFAULT 5000;
ALTER TABLE roles ADD COLUMN cmoney INTEGER NOT NULL DEFAULT 5000;
ALTER TABLE roles ADD COLUMN goldStone INTEGER NOT NULL DEFAULT 50;
ALTER TABLE roles ADD COLUMN exp INTEGER NOT NULL DEFAULT 0;
UPDATE roles SET money = money + 20000;
ALTER TABLE items ADD COLUMN kind INTEGER NOT NULL DEFAULT 3;
CREATE TABLE owned (
    role INTEGER NOT NULL REFERENCES roles, kind INTEGER NOT NULL, id INTEGER NOT NULL,
    expires INTEGER NOT NULL DEFAULT 0, created INTEGER NOT NULL, PRIMARY KEY (role, kind, id));
)",
    // Purchases of limited goods. Days count from 1970, but for legions and the refinery they look like
    // 20261231.
    R"(
CREATE TABLE bought (
    role INTEGER NOT NULL REFERENCES roles, store INTEGER NOT NULL, id INTEGER NOT NULL,
    day INTEGER NOT NULL, count INTEGER NOT NULL);
)",
    // Who has given gifts to whom.
    R"(
CREATE TABLE gifts (giver INTEGER NOT NULL REFERENCES roles, taker INTEGER NOT NULL REFERENCES roles);
)",
    // A battle in the format of messages, and each player's numbers for statistics.
    R"(
ALTER TABLE roles ADD COLUMN level INTEGER NOT NULL DEFAULT 30;
CREATE TABLE battles (id INTEGER PRIMARY KEY AUTOINCREMENT, record TEXT NOT NULL);
CREATE TABLE fought (
    role INTEGER NOT NULL REFERENCES roles, battle INTEGER NOT NULL REFERENCES battles, mode INTEGER NOT NULL,
    day INTEGER NOT NULL, won INTEGER NOT NULL, hero INTEGER NOT NULL, score INTEGER NOT NULL,
    kills INTEGER NOT NULL, deaths INTEGER NOT NULL, assists INTEGER NOT NULL, atOnce INTEGER NOT NULL,
    serial INTEGER NOT NULL, honor INTEGER NOT NULL, money INTEGER NOT NULL, exp INTEGER NOT NULL,
    PRIMARY KEY (role, battle));
CREATE TABLE mastery (
    role INTEGER NOT NULL REFERENCES roles, hero INTEGER NOT NULL, points INTEGER NOT NULL,
    PRIMARY KEY (role, hero));
)",
    // Orders that await payment, and the results of paid ones.
    R"(
ALTER TABLE roles ADD COLUMN paid INTEGER NOT NULL DEFAULT 0;
ALTER TABLE roles ADD COLUMN payRewardState INTEGER NOT NULL DEFAULT 0;
ALTER TABLE roles ADD COLUMN vipRewards INTEGER NOT NULL DEFAULT 0;
CREATE TABLE orders (
    id INTEGER PRIMARY KEY AUTOINCREMENT, role INTEGER NOT NULL REFERENCES roles, product TEXT NOT NULL);
)",
    // Rune pages, the stacks whose runes they contain, and draws of runes for gold and for pebbles.
    R"(
CREATE TABLE pages (
    role INTEGER NOT NULL REFERENCES roles, page INTEGER NOT NULL, name TEXT NOT NULL,
    skill INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (role, page));
CREATE TABLE inlaid (
    role INTEGER NOT NULL REFERENCES roles, page INTEGER NOT NULL, hole INTEGER NOT NULL,
    rune INTEGER NOT NULL REFERENCES items, PRIMARY KEY (role, page, hole));
CREATE TABLE draws (
    role INTEGER NOT NULL REFERENCES roles, gold INTEGER NOT NULL, count INTEGER NOT NULL,
    today INTEGER NOT NULL, day INTEGER NOT NULL, free INTEGER NOT NULL, PRIMARY KEY (role, gold));
)",
    // Equipment pages changed by players, and the ones in use: for three lanes and for one.
    R"(
CREATE TABLE equipPages (
    role INTEGER NOT NULL REFERENCES roles, hero INTEGER NOT NULL, type INTEGER NOT NULL, page INTEGER NOT NULL,
    name TEXT NOT NULL DEFAULT '', items TEXT NOT NULL DEFAULT '', PRIMARY KEY (role, hero, type, page));
CREATE TABLE equipPageUsed (
    role INTEGER NOT NULL REFERENCES roles, hero INTEGER NOT NULL, pages TEXT NOT NULL, PRIMARY KEY (role, hero));
)",
    "ALTER TABLE roles ADD COLUMN catchSwitch INTEGER NOT NULL DEFAULT 1;",
    // Draws, by the client's lottery ids; winners of the jackpot, and the number of draws since then.
    R"(
CREATE TABLE lotteries (
    role INTEGER NOT NULL REFERENCES roles, lottery INTEGER NOT NULL, today INTEGER NOT NULL, day INTEGER NOT NULL,
    luck INTEGER NOT NULL, PRIMARY KEY (role, lottery));
CREATE TABLE jackpots (
    period INTEGER PRIMARY KEY, role INTEGER NOT NULL REFERENCES roles, diamonds INTEGER NOT NULL,
    time INTEGER NOT NULL);
CREATE TABLE jackpot (draws INTEGER NOT NULL);
INSERT INTO jackpot VALUES (0);
CREATE TABLE dialed (role INTEGER NOT NULL REFERENCES roles, time INTEGER NOT NULL, prize INTEGER NOT NULL);
)",
    "CREATE TABLE booked (role INTEGER PRIMARY KEY REFERENCES roles, taken INTEGER NOT NULL DEFAULT 0);",
    "UPDATE roles SET eyeSkin = 0;",   // lamps now have the ids of their items
    R"(
CREATE TABLE letters (
    role INTEGER NOT NULL REFERENCES roles, sender INTEGER NOT NULL REFERENCES roles, content TEXT NOT NULL,
    flag INTEGER NOT NULL, time INTEGER NOT NULL);
CREATE INDEX lettersOf ON letters (role, sender);
)",
    R"(
CREATE TABLE ladder (
    role INTEGER NOT NULL REFERENCES roles, season INTEGER NOT NULL, score INTEGER NOT NULL,
    highest INTEGER NOT NULL, PRIMARY KEY (role, season));
CREATE TABLE ladderRewards (
    role INTEGER NOT NULL REFERENCES roles, level INTEGER NOT NULL, PRIMARY KEY (role, level));
)",
    // Mail: its purpose in the client's format, one word per line; and its attachments, with the kinds of
    // goods.h. Also claimed rewards for invited players.
    R"(
CREATE TABLE mails (
    id INTEGER PRIMARY KEY AUTOINCREMENT, role INTEGER NOT NULL REFERENCES roles, sender TEXT NOT NULL,
    senderName TEXT NOT NULL, time INTEGER NOT NULL, title TEXT NOT NULL, content TEXT NOT NULL,
    command TEXT NOT NULL, box INTEGER NOT NULL, read INTEGER NOT NULL DEFAULT 0);
CREATE INDEX mailsOf ON mails (role);
CREATE TABLE mailGoods (
    mail INTEGER NOT NULL REFERENCES mails ON DELETE CASCADE, kind INTEGER NOT NULL, id INTEGER NOT NULL,
    count INTEGER NOT NULL);
CREATE INDEX goodsOfMail ON mailGoods (mail);
ALTER TABLE roles ADD COLUMN welcomed INTEGER NOT NULL DEFAULT 0;
CREATE TABLE inviteRewards (
    role INTEGER NOT NULL REFERENCES roles, task INTEGER NOT NULL, PRIMARY KEY (role, task));
)",
    // What players show about themselves. Decorations are in the order of their places.
    R"(
UPDATE roles SET headFrame = 0;
ALTER TABLE roles ADD COLUMN customLookFace TEXT NOT NULL DEFAULT '';
CREATE TABLE nameplates (
    role INTEGER PRIMARY KEY REFERENCES roles, frame INTEGER NOT NULL DEFAULT 181000,
    signature TEXT NOT NULL DEFAULT '', interests TEXT NOT NULL DEFAULT '', decorations TEXT NOT NULL DEFAULT '',
    headgear INTEGER NOT NULL DEFAULT 0, auth INTEGER NOT NULL DEFAULT 0, voice TEXT NOT NULL DEFAULT '');
CREATE TABLE photos (
    id INTEGER PRIMARY KEY AUTOINCREMENT, role INTEGER NOT NULL REFERENCES roles, head INTEGER NOT NULL,
    url TEXT NOT NULL);
CREATE TABLE scoreRewards (
    role INTEGER NOT NULL REFERENCES roles, reward INTEGER NOT NULL, PRIMARY KEY (role, reward));
)",
    // Claimed rewards for steps of achievements; and medals, with their places on the nameplate, from 1.
    R"(
CREATE TABLE achievementRewards (
    role INTEGER NOT NULL REFERENCES roles, achievement INTEGER NOT NULL, level INTEGER NOT NULL,
    type INTEGER NOT NULL, points INTEGER NOT NULL, PRIMARY KEY (role, achievement, level));
CREATE TABLE medals (
    role INTEGER NOT NULL REFERENCES roles, medal INTEGER NOT NULL, time INTEGER NOT NULL,
    place INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (role, medal));
)",
    // Claimed rewards for tasks; daily ones with their day.
    R"(
CREATE TABLE tasksTaken (
    role INTEGER NOT NULL REFERENCES roles, day INTEGER NOT NULL, task INTEGER NOT NULL,
    PRIMARY KEY (role, day, task));
)",
    // Battle teams. Titles: 1: captain, 2: vice captain, 3: member.
    R"(
CREATE TABLE teams (
    id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL UNIQUE COLLATE NOCASE,
    short TEXT NOT NULL UNIQUE COLLATE NOCASE, medal INTEGER NOT NULL, announcement TEXT NOT NULL DEFAULT '');
CREATE TABLE teamMembers (
    role INTEGER PRIMARY KEY REFERENCES roles, team INTEGER NOT NULL REFERENCES teams, title INTEGER NOT NULL,
    mainPosition INTEGER NOT NULL DEFAULT 0, secondPosition INTEGER NOT NULL DEFAULT 0, time INTEGER NOT NULL);
CREATE INDEX membersOfTeam ON teamMembers (team);
CREATE TABLE teamInvitations (
    role INTEGER NOT NULL REFERENCES roles, team INTEGER NOT NULL REFERENCES teams ON DELETE CASCADE,
    inviter INTEGER NOT NULL REFERENCES roles, PRIMARY KEY (role, team, inviter));
)",
    "ALTER TABLE roles ADD COLUMN training INTEGER NOT NULL DEFAULT 0;",   // the last training won
    // Teams that look for members, and applications. There are two letters: from the applicant and from the
    // player who recommends them.
    R"(
ALTER TABLE teams ADD COLUMN recruits INTEGER NOT NULL DEFAULT 0;
ALTER TABLE teams ADD COLUMN wantedLevel INTEGER NOT NULL DEFAULT 0;
ALTER TABLE teams ADD COLUMN wantedPositions TEXT NOT NULL DEFAULT '';
ALTER TABLE teams ADD COLUMN notice TEXT NOT NULL DEFAULT '';
ALTER TABLE teams ADD COLUMN noticeFixed INTEGER NOT NULL DEFAULT 0;
CREATE TABLE teamApplications (
    role INTEGER NOT NULL REFERENCES roles, team INTEGER NOT NULL REFERENCES teams ON DELETE CASCADE,
    time INTEGER NOT NULL, letter TEXT NOT NULL DEFAULT '', letterRead INTEGER NOT NULL DEFAULT 0,
    recommender TEXT NOT NULL DEFAULT '', otherLetter TEXT NOT NULL DEFAULT '',
    otherLetterRead INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (role, team));
)",
    // Days with a login, and what players claimed from activities: how often and, for some, on which day.
    R"(
CREATE TABLE logins (role INTEGER NOT NULL REFERENCES roles, day INTEGER NOT NULL, PRIMARY KEY (role, day));
CREATE TABLE activityRewards (
    role INTEGER NOT NULL REFERENCES roles, activity INTEGER NOT NULL, entry INTEGER NOT NULL, day INTEGER NOT NULL,
    times INTEGER NOT NULL, PRIMARY KEY (role, activity, entry, day));
)",
    // Legions, their members and applications. Members' activity counts by the week.
    R"(
CREATE TABLE legions (
    id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL UNIQUE, medal INTEGER NOT NULL, manifesto TEXT NOT NULL,
    announcement TEXT NOT NULL DEFAULT '', qq TEXT NOT NULL DEFAULT '', wx TEXT NOT NULL DEFAULT '',
    level INTEGER NOT NULL DEFAULT 1, funds INTEGER NOT NULL DEFAULT 0, formed INTEGER NOT NULL DEFAULT 0,
    until INTEGER NOT NULL, ladder INTEGER NOT NULL DEFAULT 0, switches INTEGER NOT NULL DEFAULT 0,
    signs INTEGER NOT NULL DEFAULT 0, signDay INTEGER NOT NULL DEFAULT 0);
CREATE TABLE legionMembers (
    role INTEGER PRIMARY KEY REFERENCES roles, legion INTEGER NOT NULL REFERENCES legions, title INTEGER NOT NULL,
    joined INTEGER NOT NULL, gold INTEGER NOT NULL DEFAULT 0, active INTEGER NOT NULL DEFAULT 0,
    week INTEGER NOT NULL DEFAULT 0, lastWeek INTEGER NOT NULL DEFAULT 0, weekNumber INTEGER NOT NULL,
    rewards INTEGER NOT NULL DEFAULT 0, signDay INTEGER NOT NULL DEFAULT 0, mails INTEGER NOT NULL DEFAULT 0,
    refreshed INTEGER NOT NULL DEFAULT 0);
CREATE INDEX membersOfLegion ON legionMembers (legion);
CREATE TABLE legionApplications (
    role INTEGER NOT NULL REFERENCES roles, legion INTEGER NOT NULL REFERENCES legions, invitor INTEGER NOT NULL,
    time INTEGER NOT NULL, PRIMARY KEY (role, legion));
CREATE TABLE legionLog (legion INTEGER NOT NULL, line TEXT NOT NULL, donation INTEGER NOT NULL);
CREATE TABLE envelopes (
    id INTEGER PRIMARY KEY AUTOINCREMENT, legion INTEGER NOT NULL, sender INTEGER NOT NULL REFERENCES roles,
    kind INTEGER NOT NULL, shares INTEGER NOT NULL, money INTEGER NOT NULL, content TEXT NOT NULL,
    level INTEGER NOT NULL, ladder INTEGER NOT NULL, activity INTEGER NOT NULL, time INTEGER NOT NULL);
CREATE TABLE envelopeShares (
    envelope INTEGER NOT NULL REFERENCES envelopes, role INTEGER NOT NULL REFERENCES roles, money INTEGER NOT NULL,
    time INTEGER NOT NULL, reply TEXT NOT NULL DEFAULT '', PRIMARY KEY (envelope, role));
)",
    // Games: a player's total progress, and that of their last day.
    R"(
CREATE TABLE shooter (
    role INTEGER PRIMARY KEY REFERENCES roles, goals INTEGER NOT NULL, draws INTEGER NOT NULL,
    day INTEGER NOT NULL, today INTEGER NOT NULL, won INTEGER NOT NULL);
CREATE TABLE diceBoard (
    role INTEGER PRIMARY KEY REFERENCES roles, place INTEGER NOT NULL, dice INTEGER NOT NULL,
    doubled INTEGER NOT NULL, day INTEGER NOT NULL, bought INTEGER NOT NULL, exchanged INTEGER NOT NULL,
    tasks INTEGER NOT NULL);
CREATE TABLE betTokens (role INTEGER PRIMARY KEY REFERENCES roles, count INTEGER NOT NULL);
CREATE TABLE bets (
    id INTEGER PRIMARY KEY AUTOINCREMENT, role INTEGER NOT NULL REFERENCES roles, playing INTEGER NOT NULL,
    guess INTEGER NOT NULL, jeton INTEGER NOT NULL, odds INTEGER NOT NULL, over INTEGER NOT NULL DEFAULT 0);
CREATE TABLE betRecords (
    id INTEGER PRIMARY KEY AUTOINCREMENT, role INTEGER NOT NULL REFERENCES roles, playing INTEGER NOT NULL,
    guess INTEGER NOT NULL, jeton INTEGER NOT NULL, odds INTEGER NOT NULL, won INTEGER NOT NULL,
    over INTEGER NOT NULL, time INTEGER NOT NULL, first INTEGER NOT NULL, second INTEGER NOT NULL);
CREATE TABLE betGoods (
    role INTEGER NOT NULL REFERENCES roles, goods INTEGER NOT NULL, times INTEGER NOT NULL DEFAULT 0,
    alert INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (role, goods));
)",
    // Progress in the guide, claimed rewards of the training camp, and choices for practice.
    R"(
ALTER TABLE roles ADD COLUMN teachStep INTEGER NOT NULL DEFAULT 10;
ALTER TABLE roles ADD COLUMN trainingFlag INTEGER NOT NULL DEFAULT 0;
CREATE TABLE practice (
    role INTEGER NOT NULL REFERENCES roles, hero INTEGER NOT NULL, skin INTEGER NOT NULL, runePage INTEGER NOT NULL,
    talent INTEGER NOT NULL, PRIMARY KEY (role, hero));
)",
    // Followers of voice actors. A legion member's activity per day, and when their shop was refreshed.
    R"(
CREATE TABLE followers (
    role INTEGER NOT NULL REFERENCES roles, actor INTEGER NOT NULL REFERENCES roles, PRIMARY KEY (role, actor));
CREATE INDEX followersOfActor ON followers (actor);
ALTER TABLE legionMembers ADD COLUMN refreshDay INTEGER NOT NULL DEFAULT 0;
ALTER TABLE legionMembers ADD COLUMN day INTEGER NOT NULL DEFAULT 0;
ALTER TABLE legionMembers ADD COLUMN today INTEGER NOT NULL DEFAULT 0;
ALTER TABLE legionMembers ADD COLUMN yesterday INTEGER NOT NULL DEFAULT 0;
)",
    // The day of each bet, and receipts already used in the shop that takes no money.
    R"(
ALTER TABLE bets ADD COLUMN day INTEGER NOT NULL DEFAULT 0;
CREATE TABLE receipts (receipt TEXT PRIMARY KEY);
)",
    // Texts from the server are now keys of the client's texts. Ladder points gained in each battle.
    R"(
UPDATE notices SET name = 'Told.Notice', title = 'Told.Notice.Title', content = 'Told.Notice.Text'
    WHERE title = 'A server of your own';
UPDATE mails SET title = 'Told.Mail.Welcome', content = 'Told.Mail.Welcome.Text' WHERE title = 'Welcome' AND sender = '';
ALTER TABLE fought ADD COLUMN points INTEGER NOT NULL DEFAULT 0;
)",
    // Things without a name from the player are now named in the player's language.
    R"(
UPDATE pages SET name = 'Told.RunePage' || char(9) || page WHERE name = 'Runes ' || page;
UPDATE pets SET name = '' WHERE name IN ('Foxy', 'Hoot', 'Buddy');
)",
    // The ladder's rewards return each season. The reward for level 12 is the season's skin, which nobody has
    // got so far.
    R"(
ALTER TABLE ladderRewards RENAME TO lastRewards;
CREATE TABLE ladderRewards (
    role INTEGER NOT NULL REFERENCES roles, season INTEGER NOT NULL, level INTEGER NOT NULL,
    PRIMARY KEY (role, season, level));
INSERT INTO ladderRewards SELECT role, 4, level FROM lastRewards WHERE level != 12;
DROP TABLE lastRewards;
)",
    // Indexes for searches without the key.
    R"(
CREATE INDEX praisesOf ON praises (target);
CREATE INDEX betsOn ON bets (playing, guess);
CREATE INDEX betsOf ON bets (role);
CREATE INDEX betRecordsOf ON betRecords (role);
CREATE INDEX boughtBy ON bought (role);
CREATE INDEX photosOf ON photos (role);
CREATE INDEX dialedBy ON dialed (role);
CREATE INDEX envelopesOf ON envelopes (legion);
CREATE INDEX envelopesBy ON envelopes (sender);
CREATE INDEX logOfLegion ON legionLog (legion);
)",
    // Anybody can complain and send friend requests. Only the last hundred complaints by each player, and the
    // last hundred requests to each player, are kept.
    R"(
CREATE INDEX complaintsBy ON complaints (role);
CREATE TRIGGER lastComplaints AFTER INSERT ON complaints BEGIN
    DELETE FROM complaints WHERE role = NEW.role AND rowid <= (
        SELECT rowid FROM complaints WHERE role = NEW.role ORDER BY rowid DESC LIMIT 1 OFFSET 100);
END;
CREATE TRIGGER lastRequests AFTER INSERT ON friendRequests BEGIN
    DELETE FROM friendRequests WHERE role = NEW.role AND rowid <= (
        SELECT rowid FROM friendRequests WHERE role = NEW.role ORDER BY rowid DESC LIMIT 1 OFFSET 100);
END;
)",
    // Invitations to legions; the highest value of achievements; and finished red envelopes, whose rest was
    // returned.
    R"(
CREATE TABLE legionInvitations (
    role INTEGER NOT NULL REFERENCES roles, legion INTEGER NOT NULL, inviter INTEGER NOT NULL REFERENCES roles,
    PRIMARY KEY (role, legion, inviter));
CREATE TABLE achieved (
    role INTEGER NOT NULL REFERENCES roles, achievement INTEGER NOT NULL, best INTEGER NOT NULL,
    PRIMARY KEY (role, achievement));
ALTER TABLE envelopes ADD COLUMN over INTEGER NOT NULL DEFAULT 0;
CREATE INDEX openEnvelopes ON envelopes (time) WHERE NOT over;
CREATE INDEX foundedLegions ON legions (until) WHERE formed = 0;
)",
    // Finished tournaments, with their matches in the order in which they began; teams below 0 are the
    // computer's. And how often members have played for their team: so far, tournament matches since they
    // joined.
    R"(
CREATE TABLE cups (
    id INTEGER PRIMARY KEY AUTOINCREMENT, kind INTEGER NOT NULL, opened INTEGER NOT NULL, signEnd INTEGER NOT NULL);
CREATE TABLE cupMatches (
    cup INTEGER NOT NULL REFERENCES cups, place INTEGER NOT NULL, step INTEGER NOT NULL, first INTEGER NOT NULL,
    second INTEGER NOT NULL, start INTEGER NOT NULL, winner INTEGER NOT NULL, givenUp INTEGER NOT NULL,
    firstKills INTEGER NOT NULL, secondKills INTEGER NOT NULL, record INTEGER NOT NULL, PRIMARY KEY (cup, place));
ALTER TABLE teamMembers ADD COLUMN battles INTEGER NOT NULL DEFAULT 0;
ALTER TABLE teamMembers ADD COLUMN won INTEGER NOT NULL DEFAULT 0;
UPDATE teamMembers SET (battles, won) = (
    SELECT count(*), ifnull(sum(fought.won), 0) FROM fought
    WHERE fought.role = teamMembers.role AND mode = 5000 AND day >= teamMembers.time / 86400);
)",
    // What is kept for players who have left their legion, until they join another.
    R"(
CREATE TABLE legionPurses (
    role INTEGER PRIMARY KEY REFERENCES roles, gold INTEGER NOT NULL, signDay INTEGER NOT NULL,
    refreshed INTEGER NOT NULL, refreshDay INTEGER NOT NULL);
)",
    // More details about a player's battles, including the rune page used.
    R"(
ALTER TABLE fought ADD COLUMN towers INTEGER NOT NULL DEFAULT 0;
ALTER TABLE fought ADD COLUMN soldiers INTEGER NOT NULL DEFAULT 0;
ALTER TABLE fought ADD COLUMN creatures INTEGER NOT NULL DEFAULT 0;
ALTER TABLE fought ADD COLUMN smallBosses INTEGER NOT NULL DEFAULT 0;
ALTER TABLE fought ADD COLUMN bosses INTEGER NOT NULL DEFAULT 0;
ALTER TABLE fought ADD COLUMN damage INTEGER NOT NULL DEFAULT 0;
ALTER TABLE fought ADD COLUMN hurt INTEGER NOT NULL DEFAULT 0;
ALTER TABLE fought ADD COLUMN skin INTEGER NOT NULL DEFAULT 0;
ALTER TABLE fought ADD COLUMN page INTEGER NOT NULL DEFAULT 1;
)",
    // Marks invitations to help found a legion.
    "ALTER TABLE legionInvitations ADD COLUMN founding INTEGER NOT NULL DEFAULT 0;",
    // Now also the current tournament: when it continues, and which teams have signed up.
    R"(
ALTER TABLE cups ADD COLUMN next INTEGER NOT NULL DEFAULT 0;
ALTER TABLE cups ADD COLUMN signedUp TEXT NOT NULL DEFAULT '';
ALTER TABLE cups ADD COLUMN rewarded INTEGER NOT NULL DEFAULT 1;
UPDATE cups SET signedUp = ifnull((
    SELECT group_concat(team) FROM (
        SELECT cup, first AS team FROM cupMatches WHERE step = 8 AND first > 0
        UNION ALL SELECT cup, second FROM cupMatches WHERE step = 8 AND second > 0) WHERE cup = cups.id), '');
)",
    // Legions' total activity, including that of former members.
    R"(
ALTER TABLE legions ADD COLUMN active INTEGER NOT NULL DEFAULT 0;
UPDATE legions SET active = (SELECT ifnull(sum(active), 0) FROM legionMembers WHERE legion = legions.id);
)",
    // Players whom the host has banned, and until when, in seconds since 1970.
    "CREATE TABLE bans (role INTEGER PRIMARY KEY REFERENCES roles, until INTEGER NOT NULL);",
    // Clients get all records of their bets at each login. Only the last hundred of each player are kept.
    R"(
CREATE TRIGGER lastBetRecords AFTER INSERT ON betRecords BEGIN
    DELETE FROM betRecords WHERE role = NEW.role AND id <= (
        SELECT id FROM betRecords WHERE role = NEW.role ORDER BY id DESC LIMIT 1 OFFSET 100);
END;
)",
    // All purchases now have days like 20261231. Those of legions and of the refinery already had.
    "UPDATE bought SET day = strftime('%Y%m%d', day * 86400, 'unixepoch') WHERE day < 10000000;",
};

std::span<const char* const> Upgrades() { return upgrades; }
}   // namespace DevServer
