/*
 * Leads from a continent to a country, from the country to its rule on age, and from there to an
 * answer. Choosing works as a chain: a continent fills and presets the countries, a country resets
 * the age and decides which buttons show. Where consent is given here, agreeing ends in finish;
 * the European way closes the window, asks its questions elsewhere and comes to finish through
 * their callback. finish writes to the session, then tells the servers or goes on to the login.
 */
import { assign } from '@/base/assign';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { type Country, StateConfigModel } from '@/core/config/StateConfigModel';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { clock, type GameNode, registerComponent } from '@/engine';
import { reportStage } from '@/hall/reportStage';
import { textOf } from '@/text';
import { writeLinked } from '../consent/links';
import { tellDisagreement } from '../consent/refusal';
import { showPrivacy, showTerms } from '../settings/pages';
import { Choice } from './Choice';
import { askAge, askTerms } from './questions';
import { goOnWithLogin, tellServers } from './tellServers';

/**
 * These names are also the keys by which the countries are looked up, so they are not mere labels.
 */
const continents = ['Asia', 'Africa', 'Europe', 'North America', 'Oceania', 'South America'];
/**
 * Ages from 1 to 99, so an index is one less than its age: index 11 is age 12.
 */
const ages = Array.from({ length: 99 }, (_, index) => String(index + 1));
/** The list of ages begins with 12. */
const FIRST_AGE = 11;

/** Of the frame: with the consent, and where that is asked for later. */
export const HEIGHT = { whole: 960, short: 730 };

const session = () => DataModelManager.getModel('SessionModel');

/**
 * Asks where the player lives, whether he is old enough there, and for his consent. Where the European rules hold,
 * the consents are asked for one by one.
 */
export class NewRegionPanel extends UIBaseWindow {
  _MainLabel!: GameNode;
  _MainTriangle!: GameNode;
  _MainScrollview!: GameNode;
  _BtnDeputyOptions!: GameNode;
  _DeputyLabel!: GameNode;
  _DeputyTriangle!: GameNode;
  _DeputyScrollview!: GameNode;
  _Age!: GameNode;
  _AgeContent!: GameNode;
  _SelectAge!: GameNode;
  _SelectAgeLabel!: GameNode;
  _SelectAgeTriangle!: GameNode;
  _SelectAgeScrollview!: GameNode;
  _RegionContent!: GameNode;
  _BtnAgree!: GameNode;
  _BtnDisagree!: GameNode;
  _BtnContinue!: GameNode;

  /**
   * The country chosen so far; it reaches the session when the player continues or agrees.
   */
  private m_StateId = 0;
  /** The age that the player has chosen is too low. */
  private tipBox = false;
  /**
   * Those of the chosen continent, in the order of the list, so that an index in the list finds
   * its country.
   */
  private countries: Country[] = [];
  private lists!: { continent: Choice; country: Choice; age: Choice };

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.m_StateId = session().CountryID;
    // All three have to exist before the first choice, since choosing a continent runs on into the
    // lists of countries and ages.
    this.lists = {
      continent: new Choice(
        { list: this._MainScrollview, label: this._MainLabel, arrow: this._MainTriangle },
        (index) => this.mainOptionsItemOnClick(continents[index] ?? ''),
      ),
      country: new Choice(
        { list: this._DeputyScrollview, label: this._DeputyLabel, arrow: this._DeputyTriangle },
        (index) => this.optionsItemOnClick(this.countries[index]),
      ),
      age: new Choice(
        {
          list: this._SelectAgeScrollview,
          label: this._SelectAgeLabel,
          arrow: this._SelectAgeTriangle,
          first: FIRST_AGE,
        },
        (index) => this.ageItemOnClick(index + 1),
      ),
    };
    this.lists.age.offer(ages);
    this.lists.continent.offer(continents);
    // The field stateEnglish holds a continent's name, which is why it can be looked up among the
    // continents.
    const home = StateConfigModel.getIdStateData(session().CountryID)?.stateEnglish ?? '';
    // A European starts at his own continent, others at the first in the list. The choice also
    // presets country, age and buttons.
    this.lists.continent.choose(session().isEuropeanPlayer ? continents.indexOf(home) : 0);
  }

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    writeLinked(this._RegionContent, textOf('Region.Region_Agree'), showTerms, showPrivacy);
    reportStage(GAME_STATE_TYPE.GST_POPUP_REGISTER_COMPLIANCE);
  }

  // Where the player lives

  private mainOptionsItemOnClick(continent: string): void {
    this.countries = StateConfigModel.nameGetStateData(continent) ?? [];
    const home = StateConfigModel.getIdStateData(session().CountryID);
    this._BtnDeputyOptions.active = this.countries.length > 0;
    this.lists.country.offer(this.countries.map(({ english }) => english));
    // The player's own country is preset if it belongs to this continent. Otherwise the search
    // gives -1, which becomes 0, the first country.
    const detected = this.countries.findIndex(
      ({ id, stateEnglish }) => id === home?.id && stateEnglish === home.stateEnglish,
    );
    if (this.countries.length > 0) {
      this.lists.country.choose(Math.max(0, detected));
    } else this.m_StateId = session().CountryID;
  }

  private optionsItemOnClick(country?: Country): void {
    if (!country) return;
    this.m_StateId = country.id;
    // Runs for presets too, so the rule on age fits the country shown.
    this.refreshAge();
  }

  private get country(): Country | undefined {
    return StateConfigModel.getIdStateData(this.m_StateId);
  }

  _onBtnMainOptionsTouchEnd(): void {
    this.unfold('continent');
  }
  _onBtnDeputyOptionsTouchEnd(): void {
    this.unfold('country');
  }
  _onBtnSelectAgeTouchEnd(): void {
    this.unfold('age');
  }

  /** Only one list is open. */
  private unfold(name: keyof NewRegionPanel['lists']): void {
    // The others are closed in the same pass; a second touch on the same button folds its own list
    // through toggle.
    for (const [other, list] of Object.entries(this.lists)) {
      if (other === name) list.toggle();
      else list.close();
    }
  }

  // How old he is

  /** Somewhere a player only states that he is old enough, elsewhere he tells his age. */
  private refreshAge(): void {
    // A country without data counts as one with age 0 where a statement is enough.
    const { age = 0, IsdefaultAge = true } = this.country ?? {};
    // A verdict from the former country must not outlive it: 15 may be too low in one and enough
    // in another.
    this.tipBox = false;
    this._Age.active = IsdefaultAge;
    this._SelectAge.active = !IsdefaultAge;
    setText(this._AgeContent, textOf('Region.Agree_Content1', { age }));
    this.lists.age.mark(-1);
    this.lists.age.close();
    // Where an age has to be told, agreeing waits until one is picked; where a statement is
    // enough, it is possible at once.
    this.setAgree(IsdefaultAge);
    this.showAnswers();
  }

  private ageItemOnClick(age: number): void {
    // With a least age of 16, picking 15 sets the flag and 16 clears it. The age itself is not
    // kept, just this verdict.
    this.tipBox = age < (this.country?.age ?? 0);
    // Even too low an age makes the button usable; the touch then leads to the refusal.
    this.setAgree(true);
  }

  private setAgree(usable: boolean): void {
    setUsable(this._BtnAgree, usable);
  }

  /** One step at a time where the European rules hold, all at once elsewhere. */
  private showAnswers(): void {
    // Either is enough: the player counts as European already, or the country he has just chosen
    // is.
    const isEuropean = session().isEuropeanPlayer || StateConfigModel.isEuropean(this.m_StateId);
    this._BtnContinue.active = isEuropean;
    for (const node of [this._BtnAgree, this._BtnDisagree, this._RegionContent]) node.active = !isEuropean;
    const frame = this.node.child('Panel');
    // At 730 the frame has lost 230 units of height, so it moves up by half of them, 115; at 960
    // it stands at 0.
    frame.height = isEuropean ? HEIGHT.short : HEIGHT.whole;
    // Its upper edge stays where it is.
    frame.y = (HEIGHT.whole - frame.height) / 2;
  }

  // What he answers

  _onBtnAgreeTouchEnd(): void {
    if (this.tipBox) {
      // Agreeing with too low an age is answered like a refusal: nothing is stored and the window
      // stays.
      this._onBtnDisagreeTouchEnd();
      return;
    }
    // The window closes after the servers have been told, or straight away if the login is still
    // to come.
    this.finish(() => this.close());
    reportStage(GAME_STATE_TYPE.GST_RECEIVE_REGISTER_COMPLIANCE);
  }

  _onBtnDisagreeTouchEnd(): void {
    tellDisagreement();
  }

  _onBtnContinueTouchEnd(): void {
    this.close();
    // Stored already here, before the questions, while finish writes it again at their end.
    session().CustomCountryID = this.m_StateId;
    const done = () => this.finish();
    // The questions begin with the age in an open region or for a European player, elsewhere with
    // the terms. Both get the same callback, which needs no closing as the window is closed.
    if (StateConfigModel.isOpenRegion(this.m_StateId) || session().isEuropeanPlayer) {
      askAge(this.country?.age ?? 0, done);
    } else askTerms(done);
    reportStage(GAME_STATE_TYPE.GST_SELECT_COUNTRY);
  }

  private finish(done?: () => void): void {
    // Written before the servers are told or the login starts, so both begin with the session
    // filled.
    assign(session(), { CustomCountryID: this.m_StateId, BirthTime: clock.now() });
    if (session().isLoggedIn) {
      // The chat setting is changed in the callback, before done closes the window.
      tellServers(() => {
        keepChatOff();
        done?.();
      });
      return;
    }
    const { loginType, loginObj } = StateConfigModel;
    // Without a login keepChatOff is handed to loginGame, while done below does not wait for the
    // login.
    goOnWithLogin(() =>
      LogicUnitManager.getBehavior('LoginBehavior').loginGame(loginType, loginObj, keepChatOff),
    );
    done?.();
  }
}

/** Europeans are not heard or read by others before they want it. */
function keepChatOff(): void {
  // A choice the player has made about the chat is respected; without one it is switched off.
  if (session().isEuropeanPlayer && !session().hasChosenChat) session().isOpenChat = false;
}

registerComponent('NewRegionPanel', NewRegionPanel);
