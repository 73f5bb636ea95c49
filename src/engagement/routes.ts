import type { Routes } from '#/core/navigation/types';

export const routes: Routes = {
  menuChatDetail: () => require('./chat/ChatDetailScreen').ChatDetailScreen,
};
