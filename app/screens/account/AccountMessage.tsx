/*
 * Draws one message as a card, with its text and the buttons that follow from it. The message
 * itself decides which buttons there are: a web link, a target in the catalog, or marking it as
 * read. A tap on one of the first two dispatches the opening as well as a creator that takes the
 * message's Id. A read message shows its buttons only once it has been expanded.
 */
import './account.css';
import { useState } from 'react';
import { categoryTypeToSubsection } from '../../catalog/pages/kinds';
import type { MessageRecord } from '../../messages/types';
import { scrollToTop } from '../../navigation/actions';
import type { CatalogLinkTarget } from '../../server/types';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { Icon } from '../../ui/icons/Icon';
import { Card } from '../../ui/layout';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { openUrlInWebBrowser } from '../../web/actions';
import { formatDateToLocal } from '../../words/dates';
import { replaceNonBreakingSpaces } from '../../words/strings';
import { catalogSetSelectedBook, catalogSetSelectedCategory } from '../../catalog/creators';
import { markMessageAsRead, setBrowserDate, setCatalogDate } from '../../messages/creators';

/**
 * isRead comes from the caller and is not derived here from the message, so the two have to agree.
 */
export interface AccountMessageProps {
  readonly message: MessageRecord;
  readonly isRead: boolean;
}

/** Each message has the same buttons; read out, they tell of which one they are. */
const nameOf = (title: string, { Headline }: MessageRecord) => (Headline ? `${title}: ${Headline}` : title);

/** A read message is two lines long until it is opened. */
export function AccountMessage({ message, isRead }: AccountMessageProps) {
  const translations = useTranslations();
  const language = useAppSelector(({ settings }) => settings.user.language);
  // Counts only for read messages, as unread ones are drawn in full anyway. Nothing sets it back
  // to false: an opened message stays open as long as its card is mounted, which is why the button
  // can pass expanded={false} as a constant.
  const [isExpanded, setExpanded] = useState(false);
  // The date may come back empty, and then its label is left out.
  const { date } = formatDateToLocal(message.Date, language);
  const text = replaceNonBreakingSpaces(message.Message);

  return (
    <Card extraClass="card-shadow message">
      <div className={isRead ? 'message-head' : 'message-head message-unread'}>
        <Icon icon={isRead ? 'fal fa-envelope-open' : 'fas fa-envelope'} />
        <div className="message-title">
          <h3 className="label label-large">{message.Headline}</h3>
          {date && (
            <Label type="SMALL" padding="NONE" extraClass="text-secondary">
              {date}
            </Label>
          )}
        </div>
      </div>
      {isRead && !isExpanded ? (
        <>
          <Label padding="NONE" extraClass="lc-2">
            {text}
          </Label>
          <Button
            type="LINK"
            style="BLUE"
            label={nameOf(translations.accountMessagesExpand, message)}
            expanded={false}
            onClick={() => setExpanded(true)}
          >
            {translations.accountMessagesExpand}
            <Icon icon="fas fa-chevron-down" />
          </Button>
        </>
      ) : (
        <>
          <Label padding="NONE" extraClass="message-text">
            {text}
          </Label>
          <Actions message={message} isRead={isRead} />
        </>
      )}
    </Card>
  );
}

/**
 * Decides whether the catalog button is drawn. Object.hasOwn looks at the table's own keys only;
 * with the in operator, an inherited name such as "toString" would pass as a type.
 */
const isKnown = ({ Type }: CatalogLinkTarget) =>
  Type === 'Book' || Object.hasOwn(categoryTypeToSubsection, Type);

/**
 * Drawn for unread messages and for expanded read ones. With no link, no known target and isRead
 * set, it draws nothing.
 */
function Actions({ message, isRead }: AccountMessageProps) {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const { Id, LinkUrl, LinkText, CatalogDetail: target } = message;

  function openLink() {
    dispatch(openUrlInWebBrowser(LinkUrl, true, true));
    dispatch(setBrowserDate(Id));
  }

  // Two ids meet here: Id is the message's, from the outer scope, and id is the target's. The date
  // belongs to the message, the selection to the target. The category branch is reached only with
  // types that isKnown found in its table, since the button is not drawn for others.
  function openCatalog({ Id: id, Name, Url, Type }: CatalogLinkTarget) {
    dispatch(setCatalogDate(Id));
    dispatch(scrollToTop('CATALOG'));
    dispatch(
      Type === 'Book' ? catalogSetSelectedBook(id, Name) : catalogSetSelectedCategory(id, Name, Url, Type),
    );
  }

  // The web link needs both an address and a text, as the text is the button's title. The three
  // conditions are independent, so one message may have all the buttons.
  return (
    <>
      {LinkUrl && LinkText && (
        <Button
          type="FULL"
          style="BLUE"
          fullWidth
          icon="fas fa-arrow-circle-right"
          title={LinkText}
          label={nameOf(LinkText, message)}
          onClick={openLink}
        />
      )}
      {target && isKnown(target) && (
        <Button
          type="FULL"
          style="GREEN"
          fullWidth
          icon="fas fa-shopping-basket"
          title={translations.accountMessageCatalog}
          label={nameOf(translations.accountMessageCatalog, message)}
          onClick={() => openCatalog(target)}
        />
      )}
      {!isRead && (
        <Button
          type="LINK"
          style="BLUE"
          icon="fas fa-check"
          title={translations.accountMessageMarkAsRead}
          label={nameOf(translations.accountMessageMarkAsRead, message)}
          onClick={() => dispatch(markMessageAsRead(Id))}
        />
      )}
    </>
  );
}
