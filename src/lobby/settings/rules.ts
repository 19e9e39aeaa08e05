import { HelpSelType } from '@/core/const/PublicEnum';

const keys = (group: string, names: string) => names.split(' ').map((name) => group + name);

/** The keys of the rules on each page of the help. */
export const rules: Record<HelpSelType, string[]> = {
  [HelpSelType.Classic]: keys(
    'HelpText.Game_classic_userguide_',
    'tokens startpoint finishline safeplace dice firsthand moveout move automove sixbonus bumpbonus finishbonus bump finish winner time autohosted',
  ),
  [HelpSelType.Team]: keys('HelpText.Set_Panel_Help_teamup_', '1 2 3 4 5'),
  [HelpSelType.Power]: keys('HelpText.Set_Help_newuser_powermode_', 'begin step1 step2 step3 step4'),
  [HelpSelType.MiniMap]: ['label_text.Set_Panel_Help_minimap'],
};

/** Parts a text such as "Move: After you roll, pick a token." into its title, if it has one, and the rest. */
export function partsOf(text: string): { title: string; contents: string[] } {
  const [title = '', ...contents] = text.split(':').map((part) => part.trim());
  return contents[0] ? { title, contents } : { title: '', contents: [text] };
}
