import { useQuery } from '@apollo/client/react';
import type { TextStyle, ViewStyle } from 'react-native';

import { queryTemplateLogin } from '#/sign-in/documents';

type ButtonLook = { label?: string; styleBtn?: ViewStyle; styleTxt?: TextStyle };

const readLook = (json: string | null | undefined): ButtonLook => {
  try {
    return Object(JSON.parse(json ?? '')) as ButtonLook;
  } catch {
    return {};
  }
};

/** The texts under the login: the back office's own as soon as they are here. Private doctors have none there. */
export function useLoginTemplate(isDctrMandiri: boolean): { caption: string; label: string; infoButton: ButtonLook } {
  const { data } = useQuery(queryTemplateLogin, { fetchPolicy: 'cache-and-network', skip: isDctrMandiri });
  const template = data?.Templatelogin;
  return {
    caption: template?.labelrequestdemo ?? 'Belum Punya Akun Ravika ?',
    label: readLook(template?.tombolrequest).label || 'Buat Akun',
    infoButton: readLook(template?.tombolinfo),
  };
}
