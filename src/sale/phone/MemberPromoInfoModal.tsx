import { useCallback, useEffect, useState } from 'react';
import { Pressable, RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { inSession } from '#/core/store/inSession';
import { look } from '#/core/ui/look';
import { Popup } from '#/core/ui/Popup';
import { Loading } from '#/core/ui/Progress';
import { useShownDialog } from '#/core/ui/useDialog';
import { promotionInfo } from '#/sale/promotionInfo';
import { loadMembership } from '#/sale/settings';
import { setStgPaketInfo } from '#/sale/state';

type Props = { isVisible: boolean; onClosePress?: () => void };

/** The tenant's member promotions, for the cashier to explain. */
export const MemberPromoInfoModal = ({ isVisible, onClosePress }: Props) => {
  const { phase } = useShownDialog(isVisible, 200);
  return (
    <Popup phase={phase} label="Info Promo Member" fadeIn={200} fadeOut={200} onPressOutside={onClosePress} onBack={onClosePress}>
      <View style={styles.card}>
        <Pressable role="button" style={styles.close} onPress={onClosePress}>
          <Text style={styles.closeText}>TUTUP</Text>
        </Pressable>
        <Info />
      </View>
    </Popup>
  );
};

/** Asks each time the window opens. */
const Info = () => {
  const dispatch = useAppDispatch();
  const settings = useAppSelector((state) => state.transaksipenjualanReducer.stgpaketinfo);
  const [state, setState] = useState<'loading' | 'failed' | 'shown'>('loading');
  const load = useCallback(
    () =>
      dispatch(inSession(loadMembership, setStgPaketInfo)).then(
        () => setState('shown'),
        () => setState('failed'),
      ),
    [dispatch],
  );
  useEffect(() => void load(), [load]);
  if (state === 'loading') return <Loading alignItems="center" style={styles.wait} />;
  if (state === 'failed') return <Text style={styles.message}>Terjadi kesalahan saat memuat Info silakan coba lagi</Text>;
  const blocks = promotionInfo(settings);
  if (!blocks.length) return <Text style={styles.message}>Tidak ada info</Text>;
  const refresh = () => {
    setState('loading');
    void load();
  };
  return (
    <ScrollView
      style={styles.list}
      contentContainerStyle={styles.blocks}
      refreshControl={<RefreshControl refreshing={false} onRefresh={refresh} />}
    >
      {blocks.map(({ heading, lines }) => (
        <View key={heading} style={styles.block}>
          <Text role="heading" style={styles.heading}>
            {heading}
          </Text>
          {lines.map((pieces, at) => (
            <Text key={at} style={styles.line}>
              {pieces.map((piece, place) =>
                typeof piece === 'string' ? (
                  piece
                ) : (
                  <Text key={place} style={styles.amount}>
                    {piece.amount}
                  </Text>
                ),
              )}
            </Text>
          ))}
        </View>
      ))}
    </ScrollView>
  );
};

const styles = StyleSheet.create({
  card: {
    alignSelf: 'center',
    width: '90%',
    maxWidth: 460,
    maxHeight: '80%',
    paddingBottom: 20,
    borderRadius: 12,
    backgroundColor: 'white',
  },
  close: { alignSelf: 'flex-end', minHeight: 48, justifyContent: 'center', paddingHorizontal: 20 },
  closeText: { fontWeight: 'bold', color: themeobject.dangercolor },
  wait: { flexGrow: 0, flexBasis: 'auto', padding: 24 },
  message: { padding: 24, textAlign: 'center', fontSize: 15, color: look.muted },
  list: { flexGrow: 0 },
  blocks: { gap: 18, paddingHorizontal: 20 },
  block: { gap: 6 },
  heading: { fontSize: 16, fontWeight: 'bold', color: look.ink },
  line: { fontSize: 15, lineHeight: 22, color: look.ink },
  amount: { fontWeight: 'bold', fontStyle: 'italic' },
});
