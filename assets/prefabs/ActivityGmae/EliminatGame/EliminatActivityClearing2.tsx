import { Clearing } from '@/lobby/activities/fish/Clearing';

export default (
  <Clearing title="EliminatGame.Big_Win" size={88} animals={['green', 'octopus', 'puffer', 'sealion']} />
);
