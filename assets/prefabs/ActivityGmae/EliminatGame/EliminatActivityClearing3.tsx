import { Clearing } from '@/lobby/activities/fish/Clearing';

export default (
  <Clearing
    title="EliminatGame.Super_Winner"
    size={100}
    animals={['green', 'octopus', 'shark', 'puffer', 'sealion']}
  />
);
