/*
 * Tests the boxes, the command parser, the questionnaire period and some panels without a server.
 * The tests at the start call the classes directly, and those that fill singletons reset them at
 * the end so that the next test starts afresh. The panel tests run on a PanelStage, where time
 * passes only as they run frames, so the number of frames between two taps matters.
 */
#include "base/log.h"
#include "base/test_listener.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_stage.h"
#include "lobby/lobby_module.h"
#include "lobby/mail/email_data_mgr.h"
#include "lobby/mail/events.h"
#include "lobby/mail/message_panels.h"
#include "lobby/mail/questions.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/settings/events.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

// The number is both the id and the time, so a higher number means a later letter.
Ref<EmailData> Letter(int number, EmailTag box = EmailTag::System) {
    const Ref<EmailData> mail = make<EmailData>();
    mail->id = std::to_string(number);
    mail->sendTime = number;
    mail->tag = box;
    return mail;
}

// The box stays the current one afterwards, and later calls of GetEmailList in the test depend on
// that.
std::string Ids(EmailData::Tag box) {
    EmailDataMgr::Instance().SetCurList(box);
    std::string ids;
    for (const auto& mail : EmailDataMgr::Instance().GetEmailList()) ids += mail->id + ' ';
    return ids;
}

TEST(Mailboxes, PutTheLatestFirstAndFillUpSeparately) {
    EmailDataMgr& mails = EmailDataMgr::Instance();
    // Tag 7 has no box, so letter 9 is dropped without making the result false.
    EXPECT_TRUE(mails.AddEmailData({Letter(2), Letter(9, EmailTag(7)), Letter(3), Letter(1)}));
    EXPECT_EQ(Ids(EmailData::System), "3 2 1 ");
    EXPECT_TRUE(mails.AddEmailData({Letter(2)}));   // the same letter again
    // The repeated letter moves to the front, although letter 3 is later: sorting covers only the
    // letters of one call.
    EXPECT_EQ(Ids(EmailData::System), "2 3 1 ");

    std::vector<Ref<EmailData>> letters;
    // The system box already holds 3 letters, so 97 of these 100 fit, 10 to 106. The last three
    // are left out, which makes the result false.
    for (int i = 10; i < 110; ++i) letters.push_back(Letter(i));
    letters.push_back(Letter(500, EmailData::Legion));
    EXPECT_FALSE(mails.AddEmailData(letters));   // a full box doesn't affect the others
    EXPECT_EQ(mails.GetEmailList().size(), 100u);
    EXPECT_EQ(Ids(EmailData::Legion), "500 ");
    // The box is full, but letter 10 is in it. Its old copy goes first, which leaves 99 and room
    // for the new one.
    EXPECT_TRUE(mails.AddEmailData({Letter(10)}));

    EmailData change;
    change.id = "500";
    change.attachments = {{ShopItemType::Gold, 0, 5}};
    EXPECT_TRUE(mails.OnEmailUpdate(change)->HasAttachments());
    // No list, so the update below only marks the letter as read and the 5 gold stay.
    change.attachments.reset();
    change.read = 1;
    EXPECT_TRUE(mails.OnEmailUpdate(change)->HasAttachments());
    // The letter has been read, but its attachments still make it count as new.
    EXPECT_TRUE(mails.CheckHasNew(EmailData::Legion));
    mails.SetCurList(EmailData::System);   // its button takes gifts from any box
    // No letter in the system box has attachments, so the result covers all boxes, and letter 500
    // is the one with a gift.
    EXPECT_EQ(std::ranges::count_if(mails.LettersToFetch(), &EmailData::HasAttachments), 1);
    // An empty list, unlike no list, removes the gold. The 0 for read is ignored, so the letter
    // stays read.
    change.attachments.emplace();
    change.read = 0;
    EXPECT_EQ(mails.OnEmailUpdate(change)->read, 1);
    EXPECT_FALSE(mails.CheckHasNew(EmailData::Legion));
    mails.DelEmailData("500");
    // The letter is gone, so the update finds nothing and returns null.
    EXPECT_FALSE(mails.OnEmailUpdate(change));
    ResetSingletons();
}

TEST(Mailboxes, CommandsInLettersAreParsed) {
    const LogCapture log;
    // Each row has the words of a command and a summary of what the parser set. "no" means that it
    // returned false; otherwise the number of the command comes first and the fields that were
    // filled follow. With {"1", "L1", ""}, the command is recognised, but the empty word means no
    // invitation, so only "1" remains.
    for (const auto& [command, expected] :
         std::initializer_list<std::pair<std::vector<std::string>, std::string>>{
             {{}, "no"},
             {{"x"}, "no"},
             {{"1", "L1", "7"}, "1 legion L1 7"},
             {{"1", "L1", ""}, "1"},
             {{"2", "b1"}, "2 punished b1"},
             {{"2", "b1", "7", "1"}, "2 punished b1 7 ai"},
             {{"3"}, "3"},
             {{"3", "b1"}, "3 appeal punished b1"},
             {{"5", "b1"}, "5"},
             {{"100", "T1", "7", "Come"}, "100 team T1 7 Come"},
             {{"100", "T1"}, "100"},
             {{"9"}, "0"}}) {
        EmailData mail;
        std::string found = "no";
        if (LobbyEmailHelper::TryParseCommand(mail, command)) {
            found = std::to_string(int(mail.emailCommand));
            if (const auto& invitation = mail.legionInviteData)
                found += " legion " + invitation->legionId + ' ' + invitation->playerUid;
            if (const auto& invitation = mail.TeamInvitation)
                found += " team " + invitation->BattleTeamId + ' ' + invitation->RecId + ' ' +
                         invitation->RecContent;
            if (mail.isAppeal) found += " appeal";
            if (mail.isPunishEmail) found += " punished " + mail.battleID;
            // The role is set only with this type. Of {"2", "b1", "7", "1"}, the 7 is the role and
            // the 1 marks an AI.
            if (mail.emailDataType == EmailDataType::PushByAttachHeroInfo) found += ' ' + mail.roleID;
            if (mail.isAI) found += " ai";
        }
        EXPECT_EQ(found, expected);
    }
    // Only the unknown number 9 is logged. An empty command and "x" are refused silently.
    EXPECT_EQ(log.Lines(), (std::vector<std::string>{"Unknown command 9 in a system letter"}));
}

TEST(Questionnaires, AreOpenOnlyDuringTheirPeriod) {
    QuestionMgr& questions = QuestionMgr::Instance();
    UserInfoManager::Instance().ServerTime.SetValue(100);
    EXPECT_FALSE(questions.GetState());
    // The time is 100. The beginning belongs to the period and the end doesn't: 50 to 100 is over,
    // 100 to 101 is open, and 101 to 200 hasn't begun.
    for (const auto& [begin, end, open] : {std::tuple(50, 100, false), {100, 101, true}, {101, 200, false}}) {
        questions.Announce({begin, end, "https://example.org"});
        EXPECT_EQ(questions.GetState(), open) << begin;
        EXPECT_EQ(questions.questionnaireBtnState.Value(), open);
    }
    ResetSingletons();
}

class MailPanels : public testing::Test, protected PanelStage {
protected:
    MailPanels()
        : PanelStage({1280, 720}, "en", [] {
              RegisterPanels();
              RegisterMail();
          }) {}
};

TEST_F(MailPanels, ButtonsSwitchBetweenPictures) {
    Open("MessageImgPanel");
    MessageImgArgs args{"Look", std::vector(3, make<Sprite>(Texture::White()))};
    Raise(LobbyEvent::LOBBY_COMMON_WINDOW_IMG_LIST, args);
    Frames(2);
    std::string buttons;
    // Notes which arrows are visible at each of the three pictures. The last round doesn't tap, as
    // there is no picture further right.
    for (int i = 0; i < 3; ++i) {
        buttons += (Find<UIButton>("BtnLeft").Visiable() ? "<" : "") + std::string("|") +
                   (Find<UIButton>("BtnRight").Visiable() ? ">" : "") + ' ';
        if (i < 2) Tap("BtnRight");
        // Lets the move to the next picture finish before the arrows are read again.
        Frames(120);
    }
    EXPECT_EQ(buttons, "|> <|> <| ");
}

TEST_F(MailPanels, LetterDatesUseThePlayersTimeZone) {
    // TZ counts the hours west of UTC. At 15:20 UTC, the zone becomes HERE14 and the local time
    // 01:20, so a letter from two hours ago was sent at 23:20 on the day before.
    const std::int64_t now = SystemTime::UtcSeconds();
    // Sets a time zone where it is past one at night.
    setenv("TZ", Format("HERE{0}", now / 3600 % 24 - 1).c_str(), 1);
    tzset();
    EmailDataMgr::Instance().AddEmailData({Letter(int(now) - 2 * 3600), Letter(int(now))});
    Open("LobbyEmailPanel");
    std::string days;
    for (int row = 0; row < 2; ++row)
        days += Find<UIList>("Grid").GetListItemAtIndex(row)->Owner().Find("HowLong")->Get<UIText>()->text() +
                ' ';
    EXPECT_EQ(days, "Today Yesterday ");
    // The time zone applies to the whole process and would otherwise reach later tests.
    unsetenv("TZ");
    tzset();
}

// The player was about to press something else, or to answer the question before.
TEST_F(MailPanels, ANewRequestBrieflyIgnoresPresses) {
    Ref<IUserMessageData> last;
    std::string answers;
    // Makes a new request the latest one. Its answer is added to the text with the name, so the
    // test sees who was answered.
    const auto ask = [&](const std::string& name) {
        const auto invitation = make<CommunityInvitation>();
        invitation->id = name;
        invitation->answer = [&answers, name](bool comes) { answers += name + (comes ? " yes " : " no "); };
        last = invitation;
    };
    // The panel asks for its request with this event and reads it from the arguments.
    const TestListener onGetLast = [&](const UserLastMessageArgs& args) { args.data = last; };
    UIEventManager::Instance().AddEventListener(LobbyEvent::LOBBY_USER_MESSAGE_GETLASTMESSAGE, onGetLast);
    ask("Bob");
    Open("UserCheckPanel");
    Tap("OkButton");   // was meant for what is below
    EXPECT_EQ(answers, "");
    // After these frames, the panel accepts presses again.
    Frames(40);
    ask("Cleo");
    // The panel is already open, but a new request in it has to start the pause again.
    Raise(LobbyEvent::LOBBY_MESSAGE_REFRESH, true);
    Tap("OkButton");
    EXPECT_EQ(answers, "");
    Frames(40);
    Tap("OkButton");
    // Bob's request was replaced before any press counted, so he gets no answer.
    EXPECT_EQ(answers, "Cleo yes ");
}
}   // namespace
