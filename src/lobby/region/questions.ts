import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { reportStage } from '@/hall/reportStage';
import { textOf } from '@/text';
import { refusal } from '../consent/refusal';
import { showPrivacy, showTerms } from '../settings/pages';

const session = () => DataModelManager.getModel('SessionModel');
const windows = () => UIManager.getInstance();

interface Question {
  title: string;
  text: string;
  yes?: string;
  no?: string;
  /** Opens the page that the text links to. */
  link?: () => void;
  /** What somebody is told who says no. The question stays beneath. */
  refused: string;
  agreed: () => void;
}

function ask({ title, text, yes = 'Region.Agree', no = 'Region.Disagree', ...question }: Question): void {
  const record = {
    Title: textOf(title),
    Content: text,
    YesLabel: textOf(yes),
    NoLabel: textOf(no),
    YesCallback: question.agreed,
    NoCallback: () => tellRefusal(question.refused),
    Textclick: question.link,
  };
  windows().ShowWindow(windowID.WindowID_AlertEuropeanPanel, record, null, undefined, false);
}

function tellRefusal(text: string): void {
  windows().ShowWindow(windowID.WindowID_AlertAgePanel, refusal(text), null, undefined, false);
}

/** Tells somebody that he is too young to play. */
export function tellUnderAge(age: number): void {
  tellRefusal(textOf('Region.Under_Age_Content', { age }));
}

/** Asks whether the player is old enough; a European one is told next where his data goes. */
export function askAge(age: number, done: () => void): void {
  const agreed = () => {
    const next = () => askTerms(done);
    if (session().isEuropeanPlayer) {
      const record = { YesCallback: next };
      windows().ShowWindow(windowID.WindowID_DataEEAPanel, record, null, undefined, false);
    } else next();
    reportStage(GAME_STATE_TYPE.GST_RECEIVE_AGE);
  };
  ask({
    title: 'Region.Agree_Title',
    text: textOf('Region.Agree_Content', { age }),
    yes: 'Region.YES',
    no: 'Region.NO',
    refused: textOf('Region.Under_Age_Content', { age }),
    agreed,
  });
  reportStage(GAME_STATE_TYPE.GST_POPUP_AGE);
}

/** Asks for the consent to the terms, and then to the privacy policy. */
export function askTerms(done: () => void): void {
  const agreed = () => {
    askPrivacy(done);
    reportStage(GAME_STATE_TYPE.GST_RECEIVE_USER_PROTOCOL);
    reportStage(GAME_STATE_TYPE.GST_POPUP_PROTOCOL);
  };
  ask({
    title: 'Region.Agreement_Title',
    text: textOf('Region.Agreement_Content'),
    link: showTerms,
    refused: textOf('Region.Agreement_Disagree'),
    agreed,
  });
  reportStage(GAME_STATE_TYPE.GST_POPUP_USER_PROTOCOL);
  session().isPrivacyPolicyPanel = true;
}

function askPrivacy(done: () => void): void {
  const agreed = () => {
    done();
    reportStage(GAME_STATE_TYPE.GST_RECEIVE_PROTOCOL);
  };
  ask({
    title: 'Region.Privacy_Title',
    text: textOf('Region.Privacy_Content'),
    link: showPrivacy,
    refused: textOf('Region.Privacy_Disagree'),
    agreed,
  });
}
