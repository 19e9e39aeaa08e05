import { CustomConfigLoader } from '@/core/config/CustomConfigLoader';
import { LocalConfigLoader } from '@/core/config/LocalConfigLoader';
import { ConstDefine } from '@/core/const/ConstDefine';
import { RobotLevel } from '@/core/const/PublicEnum';
import { SelfMap } from '@/core/util/SelfMap';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** Percentages of the faces 1 to 6. */
export type Weights = readonly number[];

/** A profile as the table holds it: rows are parted by ";", weights by ",". */
interface ProfileRow {
  TakeOff: { Probability?: string };
  Move: {
    Probability?: string;
    AvoidKick?: number;
    AIOneEat?: number;
    AITwoEat?: number;
    AIThreeEat?: number;
  };
  Final: { Probability?: string };
}

interface ProbabilityTable {
  Person: ProfileRow;
  Robot: { Two: Record<string, ProfileRow>; Four: Record<string, ProfileRow> };
}

/** How a seat rolls. */
export interface DiceProfile {
  /** By the number of failed rolls before, while nothing is on the board. */
  takeOffProbability?: readonly Weights[];
  moveProbability?: Weights;
  finalProbability?: Weights;
}

export interface RobotProfile extends DiceProfile {
  /** Percentage of rolls that spare the player's token. */
  avoidKick: number;
}

export interface PersonProfile extends DiceProfile {
  /** Percentage of rolls that capture, by the computer's level. */
  getEatNum(level: number): number;
}

const { ProbabilityCfg } = ConstDefine.ConfigsType;

const profileNames: { readonly [level: number]: string } = {
  [RobotLevel.One]: 'LevelOne',
  [RobotLevel.Two]: 'LevelTwo',
  [RobotLevel.Three]: 'LevelThree',
};

/** The chances of the die in games on this device. Without a table every profile is absent. */
class OfflineProbability {
  private robotsOfTwo = new SelfMap<string, RobotProfile>();
  private robotsOfFour = new SelfMap<string, RobotProfile>();
  private person?: PersonProfile;

  /** Takes the server's table, or the shipped one when there is none that can be used. */
  loadConfig(): void {
    const served = CustomConfigLoader.getConfigByKey<ProbabilityTable>(ProbabilityCfg.id);
    if (served !== undefined && this.use(served)) return;
    LocalConfigLoader.loadConfig<ProbabilityTable>(`config/${ProbabilityCfg.cfg}`).then(
      (table) => this.use(table),
      (error) => MirvoFacade.getLogger().error(`no table ${ProbabilityCfg.cfg}: ${error}`),
    );
  }

  parseTakeOffProbability(text: string): Weights[] {
    return text.split(';').map(weightsOf);
  }

  /** Absent for a level outside one to three. */
  getRobotData(playerNum: number, level: number): RobotProfile | undefined {
    const robots = playerNum === ConstDefine.PLAYER_FOUR ? this.robotsOfFour : this.robotsOfTwo;
    return robots.get(profileNames[level] ?? '') ?? undefined;
  }

  getPersonData(): PersonProfile | undefined {
    return this.person;
  }

  /** Reads a table whole before it takes its place; tells whether it could. */
  private use(table: ProbabilityTable): boolean {
    try {
      const robotsOfTwo = this.robotsFrom(table.Robot.Two);
      const robotsOfFour = this.robotsFrom(table.Robot.Four);
      const person = this.personFrom(table.Person);
      this.robotsOfTwo = robotsOfTwo;
      this.robotsOfFour = robotsOfFour;
      this.person = person;
      return true;
    } catch (error) {
      MirvoFacade.getLogger().error(`damaged table ${ProbabilityCfg.cfg}: ${error}`);
      return false;
    }
  }

  private robotsFrom(rows: Record<string, ProfileRow>): SelfMap<string, RobotProfile> {
    const robots = new SelfMap<string, RobotProfile>();
    for (const [name, row] of Object.entries(rows)) {
      robots.set(name, { ...this.profileFrom(row), avoidKick: row.Move.AvoidKick ?? 0 });
    }
    return robots;
  }

  private personFrom(row: ProfileRow): PersonProfile {
    const { AIOneEat = 0, AITwoEat = 0, AIThreeEat = 0 } = row.Move;
    const eat: { [level: number]: number } = {
      [RobotLevel.One]: AIOneEat,
      [RobotLevel.Two]: AITwoEat,
      [RobotLevel.Three]: AIThreeEat,
    };
    return { ...this.profileFrom(row), getEatNum: (level) => eat[level] ?? 0 };
  }

  private profileFrom({ TakeOff, Move, Final }: ProfileRow): DiceProfile {
    return {
      takeOffProbability: TakeOff.Probability?.split(';').map(weightsOf),
      moveProbability: optional(Move.Probability),
      finalProbability: optional(Final.Probability),
    };
  }
}

const weightsOf = (text: string): Weights => text.split(',').map((weight) => Number.parseInt(weight, 10));
const optional = (text: string | undefined) => (text === undefined ? undefined : weightsOf(text));

export const OfflineProbabilityModel = new OfflineProbability();
