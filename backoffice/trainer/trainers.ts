import { realtime } from '@backoffice/cloud/realtime';
import type { Office } from '@backoffice/server/office';

/** The partner service's trainers, as their app shows them to outlets. */
const trainers = [
  { uid: 501, name: 'Dimas Prakoso', place: 'Jl. Gejayan, Sleman', lat: -7.7726, lng: 110.3901, registered: '2024-03-05 08:12:40' },
  { uid: 502, name: 'Ayu Kartika', place: 'Jl. Malioboro, Yogyakarta', lat: -7.7926, lng: 110.3658, registered: '2023-11-20 14:03:11' },
  { uid: 503, name: 'Bagus Wicaksono', place: 'Jl. Wates, Bantul', lat: -7.8049, lng: 110.3207, registered: '2025-01-14 09:30:00' },
  {
    uid: 504,
    name: 'Nisa Rahmadani',
    place: 'Jl. Solo, Sleman',
    lat: -7.7831,
    lng: 110.4142,
    registered: '2025-06-02 10:45:21',
    away: true,
  },
];
type Trainer = (typeof trainers)[number];

export const trainerOf = (uid: number): Trainer | undefined => trainers.find((one) => one.uid === uid);
export const keyOf = ({ uid, registered }: Trainer): string => `${uid}&&${registered.slice(0, 10)}`;
export const phoneOf = ({ uid }: Trainer): string => `push-trainer-${uid}`;
export const contactOf = ({ uid }: Trainer): string => `0812740${uid}0`;

/** Their apps tell the patient app's database where they are. */
export function bringTrainers(office: Office): void {
  const presence = (trainer: Trainer) => ({
    status: trainer.away ? 'offline' : 'online',
    lat: trainer.lat,
    lng: trainer.lng,
    uData: {
      uid: String(trainer.uid),
      unama_lengkap: trainer.name,
      ustatus: 3,
      ufoto: `trainer_${trainer.uid}`,
      uponsel: phoneOf(trainer),
      utglreg: trainer.registered,
    },
  });
  realtime(office, 'pela').set('driver', Object.fromEntries(trainers.map((trainer) => [keyOf(trainer), presence(trainer)])));
}
